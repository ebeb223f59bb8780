import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { endSignIn } from "../../../app/session/guest-place";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { pinErrorText } from "../use-pick-profile";
import { usePinCheck } from "../use-pin-check";
import { PinPanel } from "./pin-panel";
import type { PinPanelLayout } from "./pin-panel-layout";

interface PinStepProps {
  /** The profile to open. */
  profile: Profile;
  layout: PinPanelLayout;
  onCancel: () => void;
}

/** Opens a profile with the PIN that its viewer enters. */
export function PinStep({ profile, layout, onCancel }: PinStepProps) {
  const { t } = useI18n();
  const navigation = useGateNavigation();
  const { purpose, check } = usePinCheck(profile);
  const { kind, profile: owner } = purpose;
  return (
    <PinPanel
      heading={t(kind === "exit" ? "pin.exitTitle" : "pin.title", { name: owner.name })}
      name={profile.name}
      check={(pin) =>
        check(pin).catch((failure: unknown) => {
          throw new Error(pinErrorText(t, failure));
        })
      }
      onCancel={onCancel}
      onContinue={() => endSignIn(navigation)}
      layout={layout}
    />
  );
}
