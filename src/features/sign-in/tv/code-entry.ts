import {
  type CodeStepState,
  cleanCode,
  codeLifetimeSec,
  newCodeState,
  phaseAfterVerify,
  phaseAfterVerifyError,
  type SentCode,
} from "vyx-common/tv";

/** All that the step shows, the code typed so far included. */
export interface CodeEntry {
  step: CodeStepState;
  lifetimeSec: number;
  code: string;
  fieldError?: string;
  status?: string;
}

export const startEntry = (now: number, sent: SentCode, status?: string): CodeEntry => ({
  step: newCodeState(now, sent),
  lifetimeSec: codeLifetimeSec(sent.expiresInSec),
  code: "",
  status,
});

export const typed = (entry: CodeEntry, text: string): CodeEntry => ({
  ...entry,
  code: cleanCode(text),
  fieldError: undefined,
});

export const withFieldError = (entry: CodeEntry, fieldError?: string): CodeEntry => ({
  ...entry,
  fieldError,
});

export const checking = ({ step, lifetimeSec, code }: CodeEntry): CodeEntry => ({
  step: { ...step, phase: "verifying" },
  lifetimeSec,
  code,
});

/** Also for a code that was replaced meanwhile: it has opened the session. */
export const checkPassed = (entry: CodeEntry, next: string): CodeEntry => ({
  ...entry,
  step: { ...entry.step, phase: phaseAfterVerify(next) },
});

/** Ignored for a code that was replaced meanwhile: the new one is still good. */
export function checkFailed(entry: CodeEntry, challengeId: string, error: unknown, text: string): CodeEntry {
  if (entry.step.challengeId !== challengeId) return entry;
  const phase = phaseAfterVerifyError(error);
  const message = phase === "entry" ? { fieldError: text } : { status: text };
  return { ...entry, step: { ...entry.step, phase }, fieldError: undefined, status: undefined, ...message };
}

/** Ignored once an earlier code was accepted. */
export function codeSent(entry: CodeEntry, now: number, sent: SentCode, status: string): CodeEntry {
  const { phase } = entry.step;
  return phase === "signedIn" || phase === "elsewhereCreate" ? entry : startEntry(now, sent, status);
}
