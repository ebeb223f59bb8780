import { MIN_SCORE, passwordScore } from "./password-strength";

export type ResetProblem = "weak" | "mismatch";

export function resetProblem(password: string, confirmation: string): ResetProblem | null {
  if (passwordScore(password) < MIN_SCORE) return "weak";
  return password === confirmation ? null : "mismatch";
}
