export type Presentation = "modal" | "fullScreenModal";

type Row = readonly [name: string, path: string, presentation?: Presentation];

/** Every screen that navigation reaches, in the order in which the root stack declares them. */
const TABLE = [
  ["Tabs", ""],
  ["SignIn", "signin", "modal"],
  ["Verify", "verify", "modal"],
  ["Password", "signin/password", "modal"],
  ["CreateAccount", "signin/create", "modal"],
  ["ResetPassword", "signin/reset", "modal"],
  ["Passkey", "signin/passkey", "modal"],
  ["FirstProfile", "signin/profile"],
  ["AuthError", "signin/error", "modal"],
  ["Profiles", "profiles", "fullScreenModal"],
  ["ProfilePin", "profiles/:profileId/pin", "modal"],
  ["Rail", "rails/:railId"],
  ["Title", "title/:titleId"],
  ["Player", "play/:titleId", "fullScreenModal"],
  ["LivePlayer", "live/:channelId", "fullScreenModal"],
  ["Watch", "watch/:matchId"],
  ["MyStuff", "account/my-stuff"],
  ["ProfileEdit", "account/profiles/edit"],
  ["Settings", "account/settings"],
  ["Preferences", "account/preferences"],
  ["ParentalControls", "account/parental-controls"],
  ["Devices", "account/devices"],
  ["Notifications", "account/notifications"],
  ["Matches", "matches"],
  ["Match", "matches/:matchId"],
  ["Help", "help"],
  ["Privacy", "privacy"],
  ["Terms", "terms"],
  ["NotFound", "*"],
] as const satisfies readonly Row[];

export type RouteName = (typeof TABLE)[number][0];

export interface StackRoute {
  name: RouteName;
  /** A segment that begins with ":" is a parameter; "*" matches what no other route does. */
  path: string;
  params: readonly string[];
  /** Absent for a card. */
  presentation?: Presentation;
}

const paramsOf = (path: string) =>
  path.split("/").flatMap((segment) => (segment.startsWith(":") ? [segment.slice(1)] : []));

export const STACK_ROUTES: readonly StackRoute[] = TABLE.map(([name, path, presentation]) => ({
  name,
  path,
  params: paramsOf(path),
  ...(presentation && { presentation }),
}));

/** The steps of signing in. */
export const PRE_AUTH_ROUTES: ReadonlySet<string> = new Set<RouteName>([
  "SignIn",
  "Verify",
  "Password",
  "CreateAccount",
  "ResetPassword",
  "AuthError",
]);

/** The steps that lead to a viewer: signing in and choosing a profile. */
export const VIEWER_STEPS: ReadonlySet<string> = new Set<string>([
  ...PRE_AUTH_ROUTES,
  ...(["Passkey", "FirstProfile", "Profiles", "ProfilePin"] satisfies RouteName[]),
]);

/** Routes open to a viewer without an account while guest mode is off. */
export const SIGNED_OUT_ROUTES: ReadonlySet<string> = new Set<string>([
  ...PRE_AUTH_ROUTES,
  ...(["Help", "Privacy", "Terms", "NotFound"] satisfies RouteName[]),
]);

export const SIGNED_IN_ONLY_ROUTES: ReadonlySet<string> = new Set<RouteName>([
  "Passkey",
  "FirstProfile",
  "Profiles",
  "ProfilePin",
  "MyStuff",
  "ProfileEdit",
  "Settings",
  "Preferences",
  "ParentalControls",
  "Devices",
  "Notifications",
]);

/** Whose routes the root stack offers. */
export type Side = "signed-out" | "guest" | "signed-in";

const OFFERED: Readonly<Record<Side, (name: RouteName) => boolean>> = {
  "signed-out": (name) => SIGNED_OUT_ROUTES.has(name),
  guest: (name) => !SIGNED_IN_ONLY_ROUTES.has(name),
  "signed-in": (name) => !PRE_AUTH_ROUTES.has(name),
};

export const routesFor = (side: Side): readonly StackRoute[] =>
  STACK_ROUTES.filter(({ name }) => OFFERED[side](name));

export interface PresentationContext {
  signedOut: boolean;
  /** The root route of the stage. */
  root: RouteName | null;
}

/** How the root stack shows a route. Steps after signing in and the root itself lie over nothing. */
export function presentationFor(
  { name, presentation }: StackRoute,
  { signedOut, root }: PresentationContext,
): "card" | Presentation {
  const isStep = signedOut ? PRE_AUTH_ROUTES.has(name) : name === "Passkey" || name === "FirstProfile";
  return isStep || name === root || !presentation ? "card" : presentation;
}
