import { useCallback } from "react";
import { useConsent } from "vyx-common/react";
import { useReading } from "../../app/freshness";
import { useGateNavigation } from "../../app/session/sign-in-gates";
import { useGoBack } from "../../nav/use-go-back";
import { useSaveChoices } from "./use-save-choices";
import { useSettingsDraft } from "./use-settings-draft";

/** What the privacy settings show and do, on every device. */
export function usePrivacySettings() {
  const { choices, kids, save, refresh } = useConsent();
  const draft = useSettingsDraft(choices);
  const saving = useSaveChoices(save, "settings");
  const { isFocused } = useGateNavigation();
  const leave = useGoBack();

  useReading(
    useCallback(() => {
      void refresh();
    }, [refresh]),
  );

  return {
    kids,
    choices: draft.value,
    change: draft.change,
    busy: saving.busy !== null,
    failed: saving.failed,
    leave,
    async save() {
      const saved = await saving.save(draft.value, "save");
      // By then the viewer may be on another screen.
      if (saved && isFocused()) leave();
    },
  };
}
