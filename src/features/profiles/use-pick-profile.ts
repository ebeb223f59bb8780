import type { Translate } from "vyx-common/i18n";
import { pickStep } from "vyx-common/models/profiles";
import { ApiError, errorText, type Profile } from "vyx-common/models/service";
import { endSignIn } from "../../app/session/guest-place";
import { useSessionState } from "../../app/session/session-provider";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { useRequest } from "../../ui/form/use-request";

export const needsPin = (error: unknown): boolean =>
  error instanceof ApiError && error.code === "PIN_REQUIRED";

/** Why a PIN didn't open a profile. */
export const pinErrorText = (t: Translate, error: unknown): string =>
  needsPin(error) ? t("pin.incomplete") : errorText(t, error);

/** What a press on a profile does. `askPin` takes the place of the PIN's own screen. */
export function usePickProfile(
  navigation: GateNavigation,
  managing: boolean,
  askPin = ({ id }: Profile) => navigation.navigate("ProfilePin", { profileId: id }),
) {
  const { activeProfile, selectProfile } = useSessionState();
  const { busy, error, run, setError } = useRequest<string>();

  async function select(profile: Profile) {
    try {
      await selectProfile(profile.id);
    } catch (failure) {
      if (!needsPin(failure)) throw failure;
      askPin(profile);
      return;
    }
    endSignIn(navigation);
  }

  function pick(profile: Profile) {
    if (busy) return;
    setError(undefined);
    const step = pickStep(activeProfile, profile, managing);
    if (step === "edit") navigation.navigate("ProfileEdit", { profileId: profile.id });
    else if (step === "home") endSignIn(navigation);
    else if (step === "pin") askPin(profile);
    else void run(profile.id, () => select(profile));
  }

  return { pick, busy, error };
}
