import { useEffect, useRef, useState } from "react";
import { Keyboard, type TextInput } from "react-native";
import { errorText } from "vyx-common/models/service";
import {
  applyBoxInput,
  CODE_LENGTH,
  type CodeBoxes,
  completesCode,
  isCodeLocked,
  isCodeWrong,
  resendRemaining,
  routeForNext,
} from "vyx-common/models/sign-in";
import { useLatest } from "vyx-common/react";
import { verifyCode } from "../../../api/client";
import { useI18n } from "../../../app/locale-provider";
import { timers } from "../../../platform/timers";
import { useRequest } from "../../../ui/form/use-request";
import { requestOneTimeCode } from "../request-one-time-code";
import { useStepNavigation } from "../step-navigation";
import { useIsMounted } from "../use-is-mounted";
import { useOpenSession } from "../use-open-session";
import type { VerifyParams } from "../verify-params";

const TICK_MS = 1000;
const EMPTY: CodeBoxes = Array(CODE_LENGTH).fill("");

interface Entry {
  boxes: CodeBoxes;
  /** The code that was sent last and failed. It stays in sight until another is typed. */
  failed: string;
  /** The service found it wrong: sent again, it would cost another try. */
  isWrong: boolean;
}

interface Challenge {
  id: string;
  sentAt: number;
  resendAfterSec: number;
}

/** Seconds until a new code may be requested. */
function useResendWait({ sentAt, resendAfterSec }: Challenge): number {
  const [now, setNow] = useState(sentAt);
  const wait = resendRemaining(sentAt, resendAfterSec, Math.max(now, sentAt));
  const isWaiting = wait > 0;
  useEffect(() => (isWaiting ? timers.every(TICK_MS, () => setNow(timers.now())) : undefined), [isWaiting]);
  return wait;
}

/** Leads the keyboard from box to box. None takes focus while a code is checked. */
function useBoxFocus(isBusy: boolean) {
  const inputs = useRef<(TextInput | null)[]>([]);
  const next = useRef<number>(undefined);
  useEffect(() => {
    if (isBusy || next.current === undefined) return;
    inputs.current[next.current]?.focus();
    next.current = undefined;
  }, [isBusy]);
  return {
    attach(index: number, input: TextInput | null) {
      inputs.current[index] = input;
    },
    to: (index: number) => inputs.current[index]?.focus(),
    /** Once the request that runs is over. */
    afterwards(index: number) {
      next.current = index;
    },
  };
}

/** Six boxes for a code, its check, and a new code in place of it. */
export function useVerify(params: VerifyParams) {
  const { destination, returnTo } = params;
  const { locale, t } = useI18n();
  const navigation = useStepNavigation();
  const session = useOpenSession();
  const isMounted = useIsMounted();
  const checking = useRequest<"verify">();
  const sending = useRequest<"resend">();

  const [challenge, setChallenge] = useState<Challenge>(() => ({
    id: params.challengeId,
    sentAt: timers.now(),
    resendAfterSec: params.resendAfterSec ?? 0,
  }));
  const currentId = useLatest(challenge.id);
  const [entry, setEntry] = useState<Entry>({ boxes: EMPTY, failed: "", isWrong: false });
  // Quick digits may arrive before the earlier ones are rendered.
  const held = useRef(entry);
  const setBoxes = (boxes: CodeBoxes, failed = "", isWrong = false) => {
    held.current = { boxes, failed, isWrong };
    setEntry(held.current);
  };
  /** Where the right code leads. The service takes it once, the viewer may come back to it. */
  const passed = useRef<{ id: string; next: string }>(undefined);
  const [error, setError] = useState<string>();
  const [isLocked, setLocked] = useState(false);
  const [wasResent, setResent] = useState(false);
  const wait = useResendWait(challenge);

  const busy = checking.busy ?? sending.busy;
  const focus = useBoxFocus(busy !== null);

  const submit = (code: string) =>
    checking.run("verify", async () => {
      Keyboard.dismiss();
      if (isLocked) return;
      if (code.length < CODE_LENGTH) {
        setError(t("verify.needSix"));
        return;
      }
      setError(undefined);
      const { id } = challenge;
      try {
        if (passed.current?.id !== id) passed.current = { id, next: (await verifyCode(id, code)).next };
        const route = routeForNext(passed.current.next);
        if (!route) await session.open(id);
        else if (isMounted()) navigation.navigate(route, { challengeId: id, returnTo });
      } catch (failure) {
        // The code was replaced meanwhile, and the new one is still good.
        if (id !== currentId.current) return;
        setLocked(isCodeLocked(failure));
        setError(errorText(t, failure));
        setBoxes(EMPTY, code, isCodeWrong(failure));
        focus.afterwards(0);
      }
    });

  const resend = () =>
    sending.run("resend", async () => {
      setError(undefined);
      try {
        const sent = await requestOneTimeCode(destination, locale);
        setChallenge({
          id: sent.challengeId,
          sentAt: timers.now(),
          resendAfterSec: sent.resendSeconds ?? 0,
        });
        setLocked(false);
        setBoxes(EMPTY);
        setResent(true);
        focus.afterwards(0);
      } catch (failure) {
        setError(errorText(t, failure));
      }
    });

  return {
    ...entry,
    attach: focus.attach,
    type(index: number, text: string) {
      const { boxes: before, failed } = held.current;
      const input = applyBoxInput(before, failed ? 0 : index, text, CODE_LENGTH);
      setBoxes(input.digits);
      if (!isLocked) setError(undefined);
      if (input.lastFilled < 0) return;
      focus.to(input.focusIdx);
      if (completesCode(before, input)) void submit(input.digits.join(""));
    },
    /** Backspace in an empty box empties the one before it. */
    eraseBefore(index: number) {
      const { boxes, failed } = held.current;
      if (failed) setBoxes(EMPTY);
      if (boxes[index] || index === 0) return;
      setBoxes(boxes.map((digit, at) => (at === index - 1 ? "" : digit)));
      focus.to(index - 1);
    },
    error,
    isLocked,
    busy,
    status: error ?? (wasResent ? t("verify.resent") : undefined),
    wait,
    submit() {
      const { boxes, failed, isWrong } = held.current;
      if (isWrong) focus.to(0);
      else void submit(failed || boxes.join(""));
    },
    resend,
  };
}

export type Verifying = ReturnType<typeof useVerify>;
