import { ids } from "../content/ids";
import type { Application, ServiceControls } from "./scenario";

/** Who looks at a screen: nobody signed in, an adult, a child, or an account that hasn't chosen a profile yet. */
type Viewer = "guest" | "adult" | "child" | "unchosen" | "new";

export interface ScreenVisit {
  name: string;
  viewer: Viewer;
  path(service: ServiceControls): string | Promise<string>;
}

const visit = (name: string, viewer: Viewer, path: ScreenVisit["path"] | string): ScreenVisit => ({
  name,
  viewer,
  path: typeof path === "string" ? () => path : path,
});

async function matchOf({ apiUrl }: ServiceControls): Promise<string> {
  const { matches } = await (await fetch(`${apiUrl}/v1/matches`)).json();
  return `/watch/${matches[0].matchId}`;
}

/** Every screen that a link reaches. */
export const SCREEN_VISITS: readonly ScreenVisit[] = [
  visit("home of a guest", "guest", "/"),
  visit("sign-in", "guest", "/signin"),
  visit("a sign-in step without its code", "guest", "/verify"),
  visit("who's watching", "unchosen", "/"),
  visit("first profile", "new", "/"),
  visit("home", "adult", "/"),
  visit("home of a child", "child", "/"),
  visit("search", "adult", "/search"),
  visit("live", "adult", "/live"),
  visit("matches", "adult", "/matches"),
  visit("a match", "adult", matchOf),
  visit("a title", "adult", `/title/${ids.title("pearl-ledger")}`),
  visit("account", "adult", "/account"),
  visit("account of a child", "child", "/account"),
  visit("my stuff", "adult", "/account/my-stuff"),
  visit("profile editing", "adult", "/account/profiles/edit"),
  visit("privacy settings", "adult", "/privacy"),
  visit("a page that doesn't exist", "adult", "/nowhere"),
];

type OpenOptions = Parameters<Application["open"]>[1];

/** Follows the link to a screen as a viewer of its kind. */
export async function visitScreen(
  application: Application,
  service: ServiceControls,
  { viewer, path }: ScreenVisit,
  options?: OpenOptions,
) {
  if (viewer === "adult") await service.signIn();
  if (viewer === "child") await service.signIn("prf_noor");
  if (viewer === "unchosen") await service.signIn(null);
  if (viewer === "new") await service.signIn(null, "empty@example.com");
  await application.open(await path(service), options);
}

/** Opens a screen with all that it shows. */
export async function openScreen(
  application: Application,
  service: ServiceControls,
  screen: ScreenVisit,
  options?: OpenOptions,
) {
  await visitScreen(application, service, screen, options);
  await application.page.waitForTimeout(2500);
  // What a screen reads arrives shortly after it.
  await application.page.waitForLoadState("networkidle");
}
