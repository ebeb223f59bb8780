import { useCallback, useRef, useState } from "react";
import type { ConsentChoices, ConsentStore } from "vyx-common/models/consent";

/** The control that a save came from. */
export type SaveKind = "accept" | "reject" | "save";

interface SaveState {
  busy: SaveKind | null;
  /** The last save didn't reach the service. */
  failed: boolean;
}

/** Sends choices, one save at a time. */
export function useSaveChoices(save: ConsentStore["save"], source: string) {
  // A second press may come before the first is rendered.
  const running = useRef(false);
  const [state, setState] = useState<SaveState>({ busy: null, failed: false });

  const saveOnce = useCallback(
    async (choices: ConsentChoices, kind: SaveKind): Promise<boolean> => {
      if (running.current) return false;
      running.current = true;
      setState({ busy: kind, failed: false });
      const saved = await save({ ...choices }, source).then(
        () => true,
        () => false,
      );
      running.current = false;
      setState({ busy: null, failed: !saved });
      return saved;
    },
    [save, source],
  );

  return { ...state, save: saveOnce };
}
