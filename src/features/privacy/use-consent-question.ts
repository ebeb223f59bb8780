import { useState } from "react";
import type { ConsentStore } from "vyx-common/models/consent";
import { ALL_CHOICES, NO_CHOICES } from "./consent-choices";
import { useSaveChoices } from "./use-save-choices";
import { useSettingsDraft } from "./use-settings-draft";

export type ConsentView = "choices" | "manage";

export interface ConsentQuestionProps {
  save: ConsentStore["save"];
  onClose: () => void;
}

/** What the prompt shows and does, on every device. It stays up until the service no longer wants it. */
export function useConsentQuestion({ save, onClose }: ConsentQuestionProps) {
  const [view, setView] = useState<ConsentView>("choices");
  // Agreeing takes a press of the viewer's own, so earlier choices don't count.
  const draft = useSettingsDraft(null);
  const saving = useSaveChoices(save, "prompt");
  return {
    view,
    choices: draft.value,
    change: draft.change,
    busy: saving.busy,
    failed: saving.failed,
    acceptAll: () => saving.save(ALL_CHOICES, "accept"),
    rejectAll: () => saving.save(NO_CHOICES, "reject"),
    manage: () => setView("manage"),
    saveChoices: () => saving.save(draft.value, "save"),
    back: () => (view === "manage" ? setView("choices") : onClose()),
  };
}

export type ConsentQuestion = ReturnType<typeof useConsentQuestion>;
