import { useEffect, useRef, useState } from "react";
import { Keyboard, type TextInput } from "react-native";
import { errorText } from "vyx-common/models/service";
import {
  applyBoxInput,
  CODE_LENGTH,
  completesCode,
  resendRemaining,
  routeForNext,
} from "vyx-common/models/sign-in";
import { useAuthFlow } from "vyx-common/react";
import { useI18n } from "../../../app/locale-provider";
import { steadyTimers } from "../../../platform/timers";
import { useStepNavigation } from "../step-navigation";
import { type CodeCheck, hasFailed, isLocked, isRefused, NO_DIGITS, useCodeCheck } from "../use-code-check";
import type { VerifyParams } from "../verify-params";

const TICK_MS = 1000;

/** Seconds until a new code may be requested. */
function useResendWait({ sentAt, resendAfterSec }: CodeCheck["challenge"]): number {
  const [now, setNow] = useState(sentAt);
  const wait = resendRemaining(sentAt, resendAfterSec, Math.max(now, sentAt));
  const isWaiting = wait > 0;
  useEffect(
    () => (isWaiting ? steadyTimers.every(TICK_MS, () => setNow(steadyTimers.now())) : undefined),
    [isWaiting],
  );
  return wait;
}

/** Leads the keyboard from box to box, and to the first one whenever another code has to be typed. */
function useBoxFocus(check: CodeCheck) {
  const { challenge, failure, isResent } = check;
  const failed = hasFailed(check);
  const inputs = useRef<(TextInput | null)[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new code begins in the first box.
  useEffect(() => {
    if (failed || isResent) inputs.current[0]?.focus();
  }, [challenge, failure, failed]);
  return {
    attach(index: number, input: TextInput | null) {
      inputs.current[index] = input;
    },
    to: (index: number) => inputs.current[index]?.focus(),
  };
}

/** Six boxes for a code. One that failed stays in sight behind them, until another is typed. */
export function useVerify(params: VerifyParams) {
  const { t } = useI18n();
  const navigation = useStepNavigation();
  const { setChallenge } = useAuthFlow();
  const coding = useCodeCheck(params, {
    opensSession: (next) => !routeForNext(next),
    createAccount(challengeId) {
      // Not the first one, if a new code was sent.
      setChallenge({ challengeId });
      navigation.navigate("CreateAccount", { challengeId, returnTo: params.returnTo });
    },
  });
  const { check, latest, isSending, isReplacing } = coding;
  const focus = useBoxFocus(check);
  const wait = useResendWait(check.challenge);

  const failed = hasFailed(check);
  const locked = isLocked(check);
  const failure = (failed || locked) && !isReplacing ? errorText(t, check.failure?.error) : undefined;
  const error = coding.error ?? failure;
  const isChecking = check.stage !== "typing";

  function submit() {
    if (isRefused(latest())) return focus.to(0);
    Keyboard.dismiss();
    void coding.submit();
  }

  return {
    boxes: failed ? NO_DIGITS : check.digits,
    failed: failed ? check.digits : NO_DIGITS,
    attach: focus.attach,
    type(index: number, text: string) {
      const hadFailed = hasFailed(latest());
      const before = hadFailed ? NO_DIGITS : latest().digits;
      const input = applyBoxInput(before, hadFailed ? 0 : index, text, CODE_LENGTH);
      coding.type(input.digits);
      if (input.lastFilled < 0) return;
      focus.to(input.focusIdx);
      if (completesCode(before, input)) submit();
    },
    /** Backspace in an empty box empties the one before it, and the last one of a code that failed. */
    eraseBefore(index: number) {
      const { digits } = latest();
      const end = hasFailed(latest()) ? CODE_LENGTH : index;
      if (end === 0 || (end === index && digits[index])) return;
      coding.type(digits.map((digit, at) => (at === end - 1 ? "" : digit)));
      focus.to(end - 1);
    },
    error,
    isLocked: locked,
    busy: isChecking ? "verify" : isSending ? "resend" : null,
    status: error ?? (check.isResent ? t("verify.resent") : undefined),
    wait,
    submit,
    resend: coding.sendNewCode,
  } as const;
}

export type Verifying = ReturnType<typeof useVerify>;
