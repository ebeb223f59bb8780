import { useRoute } from "@react-navigation/native";
import { useState } from "react";
import { brand } from "vyx-common/brand/pandovira";
import { identifierFrom, type SignInMode, signInModes } from "vyx-common/models/sign-in";
import { useAuthFlow } from "vyx-common/react";
import { useConfig } from "../../app/config/config-provider";
import { useI18n } from "../../app/locale-provider";
import { useAvailability } from "../../app/online-reporting";
import { useTellSignInUnderWay } from "../../app/session/sign-in-under-way";
import { useRequest } from "../../ui/form/use-request";
import { requestOneTimeCode } from "./request-one-time-code";
import { type SignInParams, untilFocused, useStepNavigation } from "./step-navigation";
import { useIsMounted } from "./use-is-mounted";
import { channelOf, type VerifyParams } from "./verify-params";

const FALLBACK_DIAL_CODE = "+971";

/** The form that asks who signs in and has a code sent to them, on every device. */
export function useSignInStart() {
  const { mode: wanted, returnTo } = (useRoute().params ?? {}) as SignInParams;
  const navigation = useStepNavigation();
  const { locale, t } = useI18n();
  const { switches } = useConfig();
  const { identity, setIdentity, setChallenge } = useAuthFlow();
  const { available, beforeAction } = useAvailability("signIn");
  const request = useRequest<"code" | "passkey">();
  // The notice that takes the form's place says it, and it isn't true any more once the form is back.
  if (!available && request.error) request.setError(undefined);
  // A form that was refused has to be there to be corrected.
  const [wasSent, setWasSent] = useState(false);
  useTellSignInUnderWay(request.busy !== null || (wasSent && available));
  const isMounted = useIsMounted();

  const modes = signInModes(switches);
  const [chosen, setChosen] = useState(wanted ?? identity?.mode);
  const mode = modes.find((offered) => offered === chosen) ?? modes[0] ?? "email";
  const [dialCode, setDialCode] = useState(identity?.dialCode ?? brand.dialCodes[0] ?? FALLBACK_DIAL_CODE);
  const [entry, setEntry] = useState("");
  const [fieldError, setFieldError] = useState<string>();

  async function send() {
    request.setError(undefined);
    const check = identifierFrom(mode, entry, dialCode);
    if (!check.ok) {
      setFieldError(t(check.error));
      return;
    }
    if (beforeAction().state !== "available") return;
    const { identifier, shown } = check;
    setWasSent(true);
    await request.run("code", async () => {
      const challenge = await requestOneTimeCode(identifier, locale);
      if (!isMounted()) return;
      await untilFocused(navigation);
      setIdentity({ mode, identifier, shown, dialCode });
      setChallenge(challenge);
      const params: VerifyParams = {
        challengeId: challenge.challengeId,
        maskedDestination: shown,
        resendAfterSec: challenge.resendSeconds ?? 0,
        expiresInSec: challenge.expiresInSec,
        channel: channelOf(mode),
        destination: identifier,
        returnTo,
      };
      setWasSent(false);
      navigation.navigate("Verify", params);
    });
  }

  return {
    paused: switches["signin.paused"] === true,
    available,
    modes,
    mode,
    chooseMode(next: SignInMode) {
      setChosen(next);
      setEntry("");
      setFieldError(undefined);
      request.setError(undefined);
    },
    dialCode,
    setDialCode(code: string) {
      setDialCode(code);
      setFieldError(undefined);
    },
    entry,
    setEntry(text: string) {
      setEntry(text);
      setFieldError(undefined);
    },
    fieldError,
    request,
    send,
  };
}

export type SignInStart = ReturnType<typeof useSignInStart>;
