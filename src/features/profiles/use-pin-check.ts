import { useState } from "react";
import { askedPin, pinPurpose } from "vyx-common/models/profiles";
import { noAnswer, type Profile } from "vyx-common/models/service";
import { useSessionState } from "../../app/session/session-provider";

/** Whose PIN opens a profile, and how it is checked. Another device may set or remove a PIN meanwhile. */
export function usePinCheck(profile: Profile) {
  const { profiles, activeProfile, selectProfile, refresh } = useSessionState();
  const [purpose, setPurpose] = useState(() => askedPin(activeProfile, profile));
  const newest = profiles.find(({ id }) => id === profile.id) ?? profile;
  // Null once a profile without a PIN is open: then the panel stays as it is.
  const due = pinPurpose(activeProfile, newest);
  if (due && due.profile.id !== purpose.profile.id) setPurpose(due);

  async function check(pin: string) {
    try {
      await selectProfile(profile.id, pin);
    } catch (error) {
      if (!noAnswer(error)) void refresh();
      throw error;
    }
  }
  return { purpose, check };
}
