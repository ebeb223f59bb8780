import { randomUUID } from "node:crypto";
import { type Answer, refuse } from "../http/answer";

export const CODE_LIFETIME_SEC = 600;
const DEVELOPMENT_CODE = "123456";
const MAX_WRONG_CODES = 5;
const MAX_WRONG_PASSWORDS = 5;
const MAX_OPEN_CODES = 10;

interface Challenge {
  id: string;
  identifier: string;
  sentAt: number;
  wrongCodes: number;
  wrongPasswords: number;
  verified: boolean;
}

export type Refused = { ok: false; refusal: Answer };
type Verified = { ok: true; identifier: string } | Refused;

const refused = (...refusal: Parameters<typeof refuse>): Refused => ({
  ok: false,
  refusal: refuse(...refusal),
});
const isLocked = (challenge: Challenge) => challenge.wrongCodes >= MAX_WRONG_CODES;

/** One-time codes that are on their way, and what became of them. */
export function createChallenges(now: () => number) {
  const challenges: Challenge[] = [];

  const isRunning = (challenge: Challenge) => now() - challenge.sentAt < CODE_LIFETIME_SEC * 1000;
  const find = (id: unknown) => challenges.find((challenge) => challenge.id === id);
  const secondsUntil = (since: number, sec: number) => Math.ceil((since + sec * 1000 - now()) / 1000);

  return {
    send(identifier: string, resendSeconds: number): { ok: true; challengeId: string } | Refused {
      const open = challenges.filter(
        (challenge) => challenge.identifier === identifier && !challenge.verified && isRunning(challenge),
      );
      const [first] = open;
      if (first && open.length >= MAX_OPEN_CODES) {
        return refused(429, "RATE_LIMITED", { retryAfterSec: secondsUntil(first.sentAt, CODE_LIFETIME_SEC) });
      }
      const last = open.at(-1);
      const resendIn = last && !isLocked(last) ? secondsUntil(last.sentAt, resendSeconds) : 0;
      if (resendIn > 0) return refused(429, "RESEND_TOO_SOON", { retryAfterSec: resendIn });
      const challengeId = `chl_${randomUUID()}`;
      challenges.push({
        id: challengeId,
        identifier,
        sentAt: now(),
        wrongCodes: 0,
        wrongPasswords: 0,
        verified: false,
      });
      return { ok: true, challengeId };
    },

    check(challengeId: unknown, code: unknown): Verified {
      const challenge = find(challengeId);
      if (!challenge || challenge.verified) return refused(409, "WRONG_STEP");
      if (!isRunning(challenge)) return refused(409, "CODE_EXPIRED");
      if (isLocked(challenge)) return refused(403, "CODE_LOCKED");
      if (code === DEVELOPMENT_CODE) {
        challenge.verified = true;
        return { ok: true, identifier: challenge.identifier };
      }
      challenge.wrongCodes += 1;
      return isLocked(challenge)
        ? refused(403, "CODE_LOCKED")
        : refused(422, "CODE_INVALID", { attemptsLeft: MAX_WRONG_CODES - challenge.wrongCodes });
    },

    /** The address behind a challenge whose code was right, for the steps that follow it. */
    verified(challengeId: unknown): Verified {
      const challenge = find(challengeId);
      const usable =
        challenge?.verified && isRunning(challenge) && challenge.wrongPasswords < MAX_WRONG_PASSWORDS;
      return usable ? { ok: true, identifier: challenge.identifier } : refused(409, "WRONG_STEP");
    },

    /** The tries that are left. */
    wrongPassword(challengeId: unknown): number {
      const challenge = find(challengeId);
      if (!challenge) return 0;
      challenge.wrongPasswords += 1;
      return MAX_WRONG_PASSWORDS - challenge.wrongPasswords;
    },

    /** Every code sent, as the lines of a log. */
    codeLog: () =>
      challenges
        .map(({ identifier }) => ({ event: "otp.console", destination: identifier, code: DEVELOPMENT_CODE }))
        .map((labels) => `${JSON.stringify({ labels })}\n`)
        .join(""),
  };
}

export type Challenges = ReturnType<typeof createChallenges>;
