import {
  type AuthStage,
  PRE_AUTH_ROUTES,
  parsePath,
  type RouteName,
  SIGNED_IN_ONLY_ROUTES,
  SIGNED_IN_STAGES,
  STAGE_ROUTE,
} from "../../models/navigation";
import { homePlace, type NavPlace } from "../../models/session/guest-place";

export const isInAppPath = (path: string): boolean => /^\/(?!\/)[^\\]*$/s.test(path);

/** The path itself when a viewer may be sent there after signing in, else Home's. */
export function safeReturnTo(path: string): string {
  if (!isInAppPath(path)) return "/";
  const { name } = parsePath(path);
  return name === "NotFound" || PRE_AUTH_ROUTES.has(name) ? "/" : path;
}

export const returnNeedsSession = (path: string): boolean => SIGNED_IN_ONLY_ROUTES.has(parsePath(path).name);

/** The stack that a viewer who signed in for a match finds. */
export function afterSignIn(path: string): NavPlace {
  const { name, params } = isInAppPath(path) ? parsePath(path) : { name: "NotFound", params: {} };
  const { matchId } = params as { matchId?: string };
  if (name === "Watch" && matchId)
    return { index: 1, routes: [{ name: "Tabs" }, { name, params: { matchId } }] };
  if (name === "Matches") return { index: 1, routes: [{ name: "Tabs" }, { name }] };
  return homePlace();
}

export interface SignInPage {
  route: string;
  path: string;
  /** The page is a step of signing in. */
  signInStep: boolean;
  signInReturnTo?: string;
}

export interface StageChange {
  from: { stage: AuthStage; page: SignInPage } | null;
  stage: AuthStage;
  page: SignInPage;
  intent: { feature: string; returnTo?: string } | null;
}

export type SignInFollowUp = { kind: "none" | "done" | "drop" } | { kind: "open"; route: RouteName };

const NONE: SignInFollowUp = { kind: "none" };
const DROP: SignInFollowUp = { kind: "drop" };

function afterStageWithAccount({ from, stage, page, intent }: StageChange): SignInFollowUp {
  const route = STAGE_ROUTE[stage];
  if (from?.stage === "guest" && stage !== "home" && route)
    return page.route === route ? NONE : { kind: "open", route };
  const isThere = stage === "home" && intent?.feature === "account" && intent.returnTo === page.path;
  return isThere ? { kind: "done" } : NONE;
}

/** Decides on a held intent when the stage or the page changes. */
export function signInFollowUp(change: StageChange): SignInFollowUp {
  const { from, stage, page, intent } = change;
  if (!intent || stage === "unknown") return NONE;
  if (SIGNED_IN_STAGES.has(stage)) return afterStageWithAccount(change);
  if (!page.signInStep) return !from || from.stage === "unknown" || from.page.signInStep ? DROP : NONE;
  if (page.signInReturnTo === undefined) return NONE;
  return safeReturnTo(page.signInReturnTo) === safeReturnTo(intent.returnTo ?? "") ? NONE : DROP;
}
