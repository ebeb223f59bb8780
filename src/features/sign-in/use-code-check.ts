import { useRef, useState } from "react";
import type { CodeChallenge } from "vyx-common/models/service";
import { CODE_LENGTH, type CodeBoxes, isCodeLocked, isCodeWrong } from "vyx-common/models/sign-in";
import { verifyCode } from "../../api/client";
import { useI18n } from "../../app/locale-provider";
import { steadyTimers } from "../../platform/timers";
import { useRequest } from "../../ui/form/use-request";
import { requestOneTimeCode } from "./request-one-time-code";
import { useIsMounted } from "./use-is-mounted";
import { useOpenSession } from "./use-open-session";
import type { VerifyParams } from "./verify-params";

export const NO_DIGITS: CodeBoxes = Array(CODE_LENGTH).fill("");

/** The code that was sent last. */
interface Challenge {
  id: string;
  /** By `steadyTimers`. */
  sentAt: number;
  resendAfterSec: number;
  expiresInSec?: number;
}

export interface CodeCheck {
  challenge: Challenge;
  /** What the viewer has typed so far. */
  digits: CodeBoxes;
  stage: "typing" | "checking" | "signedIn" | "noAccount";
  /** The last code that failed, and why. */
  failure?: { code: string; error: unknown };
  /** The code was sent in place of an earlier one, and none has been checked since. */
  isResent: boolean;
}

const newCheck = (challenge: Challenge, isResent: boolean): CodeCheck => ({
  challenge,
  digits: NO_DIGITS,
  stage: "typing",
  failure: undefined,
  isResent,
});

const challengeOf = ({ challengeId, resendSeconds = 0, expiresInSec }: CodeChallenge): Challenge => ({
  id: challengeId,
  sentAt: steadyTimers.now(),
  resendAfterSec: resendSeconds,
  expiresInSec,
});

/** The failed code stands as it was typed. */
export const hasFailed = ({ digits, failure }: CodeCheck): boolean => failure?.code === digits.join("");

/** Sent again, the code would cost another try. */
export const isRefused = (check: CodeCheck): boolean => hasFailed(check) && isCodeWrong(check.failure?.error);

export const isLocked = ({ failure }: CodeCheck): boolean => isCodeLocked(failure?.error);

interface CodeCheckOptions {
  /** Whether a code that leads to `next` has opened the session. */
  opensSession: (next: string) => boolean;
  /** Called when the code is right but has no account yet. Without it the step ends there. */
  createAccount?: (challengeId: string) => void;
  /** Called before each request. */
  mayRequest?: () => boolean;
}

/** Checks the code that a viewer types, and has a new one sent in its place. */
export function useCodeCheck(params: VerifyParams, options: CodeCheckOptions) {
  const { opensSession, createAccount, mayRequest = () => true } = options;
  const { locale, t } = useI18n();
  const session = useOpenSession();
  const isMounted = useIsMounted();
  const sending = useRequest<"newCode">();
  /** The failure that was shown when a new code was requested. */
  const [seen, setSeen] = useState<CodeCheck["failure"]>();
  const [check, setCheck] = useState(() => {
    const { challengeId, resendAfterSec, expiresInSec } = params;
    return newCheck(challengeOf({ challengeId, resendSeconds: resendAfterSec, expiresInSec }), false);
  });
  // Quick digits and presses build on each other before the first is rendered.
  const latest = useRef(check);
  /** The service accepts a code once, but the viewer may come back to it. */
  const accepted = useRef<{ id: string; next: string }>(undefined);

  function show(change: Partial<CodeCheck>) {
    latest.current = { ...latest.current, ...change };
    setCheck(latest.current);
  }

  async function nextAfter(id: string, code: string): Promise<string> {
    if (accepted.current?.id === id) return accepted.current.next;
    const { next } = await verifyCode(id, code);
    accepted.current = { id, next };
    return next;
  }

  async function submit() {
    const { challenge, digits, stage } = latest.current;
    const code = digits.join("");
    if (stage !== "typing" || isLocked(latest.current) || isRefused(latest.current)) return;
    sending.setError(code.length < CODE_LENGTH ? t("verify.needSix") : undefined);
    if (code.length < CODE_LENGTH || !mayRequest()) return;

    show({ stage: "checking", failure: undefined, isResent: false });
    try {
      const next = await nextAfter(challenge.id, code);
      if (opensSession(next)) {
        // Also with a code that was replaced meanwhile.
        show({ challenge, digits, stage: "signedIn" });
        await session.open(challenge.id);
      } else {
        show({ challenge, digits, stage: createAccount ? "typing" : "noAccount" });
        if (isMounted()) createAccount?.(challenge.id);
      }
    } catch (error) {
      // What becomes of a code says nothing about the one that replaced it.
      if (latest.current.challenge.id === challenge.id) show({ stage: "typing", failure: { code, error } });
    }
  }

  const sendNewCode = () =>
    sending.run("newCode", async () => {
      if (!mayRequest()) return;
      setSeen(latest.current.failure);
      const before = accepted.current;
      const sent = await requestOneTimeCode(params.destination, locale);
      if (accepted.current === before) show(newCheck(challengeOf(sent), true));
    });

  return {
    check,
    /** The state that the next render will show. */
    latest: () => latest.current,
    type(digits: CodeBoxes) {
      show({ digits });
      sending.setError(undefined);
    },
    submit,
    sendNewCode,
    isSending: sending.busy !== null,
    /** A new code is being requested in place of the one that failed. */
    isReplacing: sending.busy !== null && check.failure === seen,
    /** Why a code couldn't be sent: the typed one to the service, or a new one to the viewer. */
    error: sending.error,
  };
}
