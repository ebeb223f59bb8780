import type { Translate } from "vyx-common/i18n";
import { pickStep } from "vyx-common/models/profiles";
import { ApiError, errorText, noAnswer, type Profile } from "vyx-common/models/service";
import { endSignIn } from "../../app/session/guest-place";
import { useSessionState } from "../../app/session/session-provider";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { useRequest } from "../../ui/form/use-request";

const needsPin = (error: unknown): boolean => error instanceof ApiError && error.code === "PIN_REQUIRED";

/** Why a PIN didn't open a profile. */
export const pinErrorText = (t: Translate, error: unknown): string =>
  needsPin(error) ? t("pin.incomplete") : errorText(t, error);

/** Opens a profile, or asks for its PIN where it needs one. Returns whether the profile is open. */
export function useOpenProfile(
  navigation: GateNavigation,
  askPin = ({ id }: Profile) => navigation.navigate("ProfilePin", { profileId: id }),
) {
  const { activeProfile, selectProfile, refresh } = useSessionState();
  return async (profile: Profile): Promise<boolean> => {
    try {
      // The active one is selected too: an earlier choice may be under way.
      if (pickStep(activeProfile, profile, false) !== "pin") {
        await selectProfile(profile.id);
        return true;
      }
    } catch (error) {
      // Another device may have deleted the profile, or set a PIN: its own, or that of the profile that is left.
      if (!noAnswer(error)) void refresh();
      if (!needsPin(error)) throw error;
    }
    // By then the viewer may be on another screen.
    if (navigation.isFocused()) askPin(profile);
    return false;
  };
}

/** What a press on a profile does. `askPin` takes the place of the PIN's own screen. */
export function usePickProfile(
  navigation: GateNavigation,
  managing: boolean,
  askPin?: (profile: Profile) => void,
) {
  const { busy, error, run, setError } = useRequest<string>();
  const open = useOpenProfile(navigation, askPin);

  function pick(profile: Profile) {
    if (busy) return;
    setError(undefined);
    if (managing) {
      navigation.navigate("ProfileEdit", { profileId: profile.id });
      return;
    }
    void run(profile.id, async () => {
      if (await open(profile)) endSignIn(navigation);
    });
  }

  return { pick, busy, error };
}
