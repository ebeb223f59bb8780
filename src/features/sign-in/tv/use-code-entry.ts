/*
 * Adds a clock and television wording to `useCodeCheck`, which holds the digits, the challenge and
 * the requests. Each render derives a phase from the stored check, then lets the time overrule it,
 * and the texts, the countdowns and the permission to ask for a new code follow from that. Typing
 * and submitting read `latest()` where quick key presses could outrun a render.
 */
import { useEffect, useState } from "react";
import { ltrIsolate } from "vyx-common/i18n";
import { errorText } from "vyx-common/models/service";
import { fillDigits } from "vyx-common/models/sign-in";
import {
  type CodePhase,
  canAskNewCode,
  codeLifetimeSec,
  editedCode,
  newCodeState,
  phaseAfterVerify,
  phaseAfterVerifyError,
  phaseAt,
} from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { steadyTimers } from "../../../platform/timers";
import { type CodeCheck, hasFailed, isRefused, NO_DIGITS, useCodeCheck } from "../use-code-check";
import type { VerifyParams } from "../verify-params";

const TICK_MS = 1000;

/**
 * `typing` is left out because its phase depends on the last failure.
 */
const PHASES = { checking: "verifying", signedIn: "signedIn", noAccount: "elsewhereCreate" } as const;

function phaseOf({ stage, failure }: CodeCheck): CodePhase {
  if (stage !== "typing") return PHASES[stage];
  return failure ? phaseAfterVerifyError(failure.error) : "entry";
}

/** The code step as a television shows it. `onRefused` is called when a refused code would be sent again. */
export function useCodeEntry(params: VerifyParams, onRefused: () => void) {
  const { t } = useI18n();
  const { available, beforeAction } = useAvailability("signIn");
  const { check, latest, type, submit, sendNewCode, isSending, isReplacing, error } = useCodeCheck(params, {
    opensSession: (next) => phaseAfterVerify(next) === "signedIn",
    // Asked again before each request, so it reflects the moment of the press and not the last
    // render.
    mayRequest: () => beforeAction().state === "available",
  });
  const { id: challengeId, sentAt, resendAfterSec, expiresInSec } = check.challenge;
  const { expiresAt, resendAt } = newCodeState(sentAt, { challengeId, resendAfterSec, expiresInSec });

  const [tick, setTick] = useState(sentAt);
  // The tick stands still while the timer is stopped, so a new code can be younger than it: with a
  // tick of 40000 and a `sentAt` of 45000, `now` is 45000.
  const now = Math.max(tick, sentAt);
  const stored = phaseOf(check);
  const phase = phaseAt(stored, now, expiresAt);
  // A locked code still needs the clock, since `mayAskNewCode` depends on `now`.
  const isTicking = phase === "entry" || phase === "locked";
  useEffect(
    () => (isTicking ? steadyTimers.every(TICK_MS, () => setTick(steadyTimers.now())) : undefined),
    [isTicking],
  );

  const destination = ltrIsolate(params.maskedDestination);
  const failure = check.failure && errorText(t, check.failure.error);
  const sent = check.isResent ? t("tvSignin.newCodeSent", { destination }) : undefined;
  // A code that can be corrected has the reason beside it, until a new one is requested.
  const isCorrectable = stored === "entry";

  return {
    available,
    challengeId,
    code: check.digits.join(""),
    phase,
    now,
    expiresAt,
    resendAt,
    destination,
    minutes: Math.round(codeLifetimeSec(expiresInSec) / 60),
    status: isCorrectable ? sent : failure,
    fieldError: error ?? (isCorrectable && hasFailed(check) && !isReplacing ? failure : undefined),
    mayAskNewCode: canAskNewCode(phase, now, resendAt),
    isSending,
    type(text: string) {
      // The failed code tells `editedCode` whether this edit follows a refusal.
      const code = editedCode(text, latest().failure?.code);
      type(fillDigits(NO_DIGITS, 0, code, NO_DIGITS.length).digits);
    },
    submit() {
      // Uses the phase with the time applied, so a code that ran out on screen isn't sent.
      if (phase !== "entry") return;
      if (isRefused(latest())) onRefused();
      else void submit();
    },
    askNewCode: sendNewCode,
  };
}

export type CodeEntryStep = ReturnType<typeof useCodeEntry>;
