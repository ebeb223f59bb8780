import { ApiError } from "../service";

/** After these a step can't go on. */
export const TERMINAL_STEP_CODES: readonly string[] = ["WRONG_STEP", "CODE_EXPIRED", "CODE_LOCKED"];

export const isTerminalStepError = (error: unknown): error is ApiError =>
  error instanceof ApiError && TERMINAL_STEP_CODES.includes(error.code);

export const isCodeLocked = (error: unknown): boolean =>
  error instanceof ApiError && error.code === "CODE_LOCKED";

export const isCodeWrong = (error: unknown): boolean =>
  error instanceof ApiError && error.code === "CODE_INVALID";

/** The screen after a code was accepted, unless the session is open. */
export const routeForNext = (next: string): "CreateAccount" | null =>
  next === "create" ? "CreateAccount" : null;

export const afterVerify = (next: string): { kind: "create" | "done" | "unsupported" } => ({
  kind: next === "create" || next === "done" ? next : "unsupported",
});
