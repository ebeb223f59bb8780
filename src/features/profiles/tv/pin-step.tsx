import { useState } from "react";
import { askedPin } from "vyx-common/models/profiles";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { endSignIn } from "../../../app/session/guest-place";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { pinErrorText } from "../use-pick-profile";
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
  const { activeProfile, selectProfile } = useSessionState();
  // Stays as it is when the right PIN has changed the active profile.
  const [purpose] = useState(() => askedPin(activeProfile, profile));
  const { kind, profile: owner } = purpose;

  const check = (pin: string) =>
    selectProfile(profile.id, pin).catch((failure: unknown) => {
      throw new Error(pinErrorText(t, failure));
    });
  return (
    <PinPanel
      heading={t(kind === "exit" ? "pin.exitTitle" : "pin.title", { name: owner.name })}
      name={profile.name}
      check={check}
      onCancel={onCancel}
      onContinue={() => endSignIn(navigation)}
      layout={layout}
    />
  );
}
