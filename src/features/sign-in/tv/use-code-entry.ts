import { useEffect, useRef, useState } from "react";
import { ltrIsolate } from "vyx-common/i18n";
import { errorText } from "vyx-common/models/service";
import { canAskNewCode, canVerify, cleanCode, phaseAfterVerify, phaseAt } from "vyx-common/tv";
import { verifyCode } from "../../../api/client";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { timers } from "../../../platform/timers";
import { useRequest } from "../../../ui/form/use-request";
import { requestOneTimeCode } from "../request-one-time-code";
import { useOpenSession } from "../use-open-session";
import type { VerifyParams } from "../verify-params";
import * as entries from "./code-entry";

const TICK_MS = 1000;

/** Entering, verifying and resending the code. */
export function useCodeEntry(params: VerifyParams) {
  const { locale, t } = useI18n();
  const { available, beforeAction } = useAvailability("signIn");
  const session = useOpenSession();
  const sending = useRequest<"newCode">();
  const [now, setNow] = useState(timers.now);
  const [entry, setEntry] = useState(() => entries.startEntry(now, params));
  // A second press may come before the first is rendered.
  const checked = useRef<string>(undefined);

  const { step, code, lifetimeSec } = entry;
  const phase = phaseAt(step.phase, now, step.expiresAt);
  const isTicking = phase === "entry" || phase === "locked";
  useEffect(() => (isTicking ? timers.every(TICK_MS, () => setNow(timers.now())) : undefined), [isTicking]);

  const destination = ltrIsolate(params.maskedDestination);

  async function submit() {
    const { challengeId } = step;
    if (phase !== "entry" || checked.current === challengeId) return;
    if (!canVerify(code, phase)) {
      setEntry((current) => entries.withFieldError(current, t("verify.needSix")));
      return;
    }
    if (beforeAction().state !== "available") return;
    checked.current = challengeId;
    setEntry(entries.checking);
    try {
      if (!session.isOpenedBy(challengeId)) {
        const { next } = await verifyCode(challengeId, cleanCode(code));
        setEntry((current) => entries.checkPassed(current, next));
        if (phaseAfterVerify(next) !== "signedIn") return;
      }
      await session.open(challengeId);
    } catch (error) {
      setEntry((current) => entries.checkFailed(current, challengeId, error, errorText(t, error)));
    } finally {
      if (checked.current === challengeId) checked.current = undefined;
    }
  }

  const askNewCode = () =>
    sending.run("newCode", async () => {
      if (beforeAction().state !== "available") return;
      setEntry((current) => entries.withFieldError(current));
      try {
        const sent = await requestOneTimeCode(params.destination, locale);
        const sentAt = timers.now();
        setNow(sentAt);
        const status = t("tvSignin.newCodeSent", { destination });
        setEntry((current) => entries.codeSent(current, sentAt, sent, status));
      } catch (error) {
        setEntry((current) => entries.withFieldError(current, errorText(t, error)));
      }
    });

  return {
    available,
    entry,
    phase,
    now,
    destination,
    minutes: Math.round(lifetimeSec / 60),
    mayAskNewCode: canAskNewCode(phase, now, step.resendAt),
    isSending: sending.busy !== null,
    type: (text: string) => setEntry((current) => entries.typed(current, text)),
    submit,
    askNewCode,
  };
}

export type CodeEntryStep = ReturnType<typeof useCodeEntry>;
