import { STACK_ROUTES } from "./routes";
import { TABS } from "./tabs";

export type LinkedScreens = Record<string, string | { screens: Record<string, string> }>;

const pathsOf = (routes: readonly { name: string; path: string }[]) =>
  Object.fromEntries(routes.map(({ name, path }) => [name, path]));

/** Route name to path for the navigation container, the tabs nested in their route. */
export const linkingScreens = (): LinkedScreens => ({
  ...pathsOf(STACK_ROUTES),
  Tabs: { screens: pathsOf(TABS) },
});

export const linkingFor = (scheme: string) => ({
  prefixes: [`${scheme}://`],
  config: { screens: linkingScreens() },
});
