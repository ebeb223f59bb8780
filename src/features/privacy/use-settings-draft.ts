import { useCallback, useState } from "react";
import type { ConsentChoices } from "vyx-common/models/consent";
import { NO_CHOICES } from "./consent-choices";

/** Switches that the viewer has moved stay as they are; the others follow the saved choices. */
export function useSettingsDraft(saved: ConsentChoices | null) {
  const [moved, setMoved] = useState<Partial<ConsentChoices>>({});
  const change = useCallback(
    (change: Partial<ConsentChoices>) => setMoved((before) => ({ ...before, ...change })),
    [],
  );
  const value: ConsentChoices = { ...NO_CHOICES, ...saved, ...moved };
  return { value, change };
}
