import { type TextKey, typedDigits } from "../i18n";
import { ApiError } from "../models/service";
import { afterVerify, CODE_LENGTH, type SignInMode } from "../models/sign-in";

export type CodePhase = "entry" | "verifying" | "signedIn" | "elsewhereCreate" | "expired" | "locked";

export type CodeTarget = "code" | "verify" | "newCode" | "changeIdentifier";

export type StartTarget = "modeEmail" | "modePhone" | "identifier" | "sendCode";

/** The step that takes a one-time code on a television. Times are in ms. */
export interface CodeStepState {
  challengeId: string;
  expiresAt: number;
  /** From when on a new code may be asked for. */
  resendAt: number;
  phase: CodePhase;
}

/** A code that was sent, as the service or the step before tells of it. */
export interface SentCode {
  challengeId: string;
  expiresInSec?: number;
  resendSeconds?: number;
  resendAfterSec?: number;
}

export const DEFAULT_CODE_LIFETIME_SEC = 600;

interface PhaseRules {
  message: TextKey;
  targets: readonly CodeTarget[];
  focus: CodeTarget | null;
}

const TYPING: PhaseRules = {
  message: "tvSignin.codeLede",
  targets: ["code", "verify", "newCode", "changeIdentifier"],
  focus: "code",
};

const PHASES: Readonly<Record<CodePhase, PhaseRules>> = {
  entry: TYPING,
  verifying: TYPING,
  locked: { message: "tvSignin.locked", targets: ["newCode", "changeIdentifier"], focus: "newCode" },
  expired: { message: "tvSignin.expired", targets: ["newCode", "changeIdentifier"], focus: "newCode" },
  elsewhereCreate: {
    message: "tvSignin.elsewhereCreate",
    targets: ["changeIdentifier"],
    focus: "changeIdentifier",
  },
  signedIn: { message: "tvSignin.signedIn", targets: [], focus: null },
};

export const phaseMessageKey = (phase: CodePhase): TextKey => PHASES[phase].message;
export const codeTargets = (phase: CodePhase): readonly CodeTarget[] => PHASES[phase].targets;
export const focusFor = (phase: CodePhase): CodeTarget | null => PHASES[phase].focus;

export const codeLifetimeSec = (expiresInSec?: number): number =>
  expiresInSec !== undefined && expiresInSec > 0 ? expiresInSec : DEFAULT_CODE_LIFETIME_SEC;

export const expiresAtFrom = (now: number, expiresInSec?: number): number =>
  now + codeLifetimeSec(expiresInSec) * 1000;

export const newCodeState = (now: number, sent: SentCode): CodeStepState => ({
  challengeId: sent.challengeId,
  expiresAt: expiresAtFrom(now, sent.expiresInSec),
  resendAt: now + Math.max(0, sent.resendSeconds ?? sent.resendAfterSec ?? 0) * 1000,
  phase: "entry",
});

/** The phase to show: a code runs out by itself. */
export const phaseAt = (phase: CodePhase, now: number, expiresAt: number): CodePhase =>
  (phase === "entry" || phase === "locked") && now >= expiresAt ? "expired" : phase;

export const secondsUntil = (now: number, time: number): number =>
  Math.max(0, Math.ceil((time - now) / 1000));

/** The digits of a typed or pasted code. */
export const cleanCode = (text: string): string => typedDigits(text).slice(0, CODE_LENGTH);

/** The code after an edit. What is typed into a `failed` one begins the next; deleting corrects it. */
export function editedCode(text: string, failed = ""): string {
  const digits = typedDigits(text);
  const added = digits.length - CODE_LENGTH;
  let at = 0;
  while (at < failed.length && digits[at] === failed[at]) at += 1;
  const isTypedInto = added > 0 && digits.slice(0, at) + digits.slice(at + added) === failed;
  return cleanCode(isTypedInto ? digits.slice(at, at + added) : digits);
}

export const canVerify = (code: string, phase: CodePhase): boolean =>
  phase === "entry" && cleanCode(code).length === CODE_LENGTH;

/** Accounts are made on the phone or on the web. */
export const phaseAfterVerify = (next: string): CodePhase =>
  afterVerify(next).kind === "done" ? "signedIn" : "elsewhereCreate";

export function phaseAfterVerifyError(error: unknown): CodePhase {
  const code = error instanceof ApiError ? error.code : undefined;
  if (code === "CODE_LOCKED") return "locked";
  return code === "CODE_EXPIRED" || code === "WRONG_STEP" ? "expired" : "entry";
}

export function canAskNewCode(phase: CodePhase, now: number, resendAt: number): boolean {
  if (phase === "verifying" || phase === "signedIn") return false;
  return phase !== "entry" || now >= resendAt;
}

const MODE_TARGETS = { email: "modeEmail", phone: "modePhone" } as const;

/** The controls of the step before. A single mode is no choice. */
export const startTargets = (modes: readonly SignInMode[]): StartTarget[] => startRows(modes).flat();

export const startRows = (modes: readonly SignInMode[]): StartTarget[][] => [
  ...(modes.length > 1 ? [modes.map((mode) => MODE_TARGETS[mode])] : []),
  ["identifier"],
  ["sendCode"],
];

export function codeRows(phase: CodePhase): CodeTarget[][] {
  const targets = codeTargets(phase);
  const rows = [targets.filter((target) => target === "code"), targets.filter((target) => target !== "code")];
  return rows.filter((row) => row.length > 0);
}
