import type { RouteName, Side } from "./routes";

/** Which part of the application the viewer may be in. */
export type AuthStage =
  "unknown" | "guest" | "signed-out" | "passkey" | "first-profile" | "whos-watching" | "home";

/** The stages that exist only with an account. */
export const SIGNED_IN_STAGES: ReadonlySet<AuthStage> = new Set<AuthStage>([
  "passkey",
  "first-profile",
  "whos-watching",
  "home",
]);

/** The root route of each stage. */
export const STAGE_ROUTE = {
  unknown: null,
  "signed-out": "SignIn",
  guest: "Tabs",
  passkey: "Passkey",
  "first-profile": "FirstProfile",
  "whos-watching": "Profiles",
  home: "Tabs",
} as const satisfies Readonly<Record<AuthStage, RouteName | null>>;

export function sideFor(stage: AuthStage): Side | null {
  if (stage === "unknown") return null;
  return stage === "signed-out" || stage === "guest" ? stage : "signed-in";
}

/** The step that someone signed in has yet to take; null when the account is ready. */
export const stageStep = (stage: AuthStage): RouteName | null =>
  SIGNED_IN_STAGES.has(stage) && stage !== "home" ? STAGE_ROUTE[stage] : null;

/** Where a change of stage leads: a guest who signs in, and a viewer whose profile was deleted elsewhere. */
export const stageEntry = (previous: AuthStage, next: AuthStage): RouteName | null =>
  previous === "guest" || (previous === "home" && next === "whos-watching") ? stageStep(next) : null;
