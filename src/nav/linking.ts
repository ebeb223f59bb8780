import {
  getPathFromState,
  getStateFromPath,
  type LinkingOptions,
  type NavigationState,
  type PartialState,
} from "@react-navigation/native";
import { brand } from "vyx-common/brand/pandovira";
import { linkingFor, paramsForLink, paramsFromLink, type RouteName } from "vyx-common/models/navigation";
import { followSession } from "../app/session/session-provider";
import { openStartLink } from "../platform/start-link";

type LinkState = PartialState<NavigationState>;

type ReadParams = typeof paramsFromLink;

type Params = Parameters<ReadParams>[1];

/** The state with other parameters on each of its routes. */
const withParams = (state: LinkState, read: ReadParams): LinkState => ({
  ...state,
  routes: state.routes.map(({ params, path, state: inner, ...route }) => {
    const own = read(route.name, params as Params);
    return {
      ...route,
      // Kept, it would have a browser go on showing the link as it came, with the step's challenge.
      ...(path && !OWN_STEPS.has(route.name) && { path }),
      ...(own && { params: own }),
      ...(inner && { state: withParams(inner, read) }),
    };
  }),
});

/** An address that names no place: the viewer starts where their session says. */
const isPlain = (path: string) => /^\/?([?#]|$)/.test(path);

/**
 * The application leads there itself once they are due. A link would lose what the viewer has entered so far, unless it
 * brings a challenge of its own.
 */
const OWN_STEPS: ReadonlySet<string> = new Set<RouteName>([
  "Verify",
  "Password",
  "CreateAccount",
  "ResetPassword",
  "AuthError",
  "Passkey",
  "FirstProfile",
]);

function isFollowed(url: string): boolean {
  const route = getStateFromPath(url.replace(/^\w+:\/*/, ""), linking.config)?.routes[0];
  if (!route || !OWN_STEPS.has(route.name)) return true;
  return paramsFromLink(route.name, route.params as Params)?.challengeId !== undefined;
}

/** Resolves once it is known who the viewer is. */
async function viewerKnown(): Promise<void> {
  let unfollow = () => {};
  await new Promise<void>((resolve) => {
    unfollow = followSession(({ known }) => known && resolve());
  });
  unfollow();
}

/** How the navigation container turns links into screens. */
export const linking: LinkingOptions<ReactNavigation.RootParamList> = {
  ...linkingFor(brand.scheme),
  // Until then there is no screen to follow a link from, so one that comes meanwhile is the one to start with.
  getInitialURL: () => viewerKnown().then(openStartLink),
  // For links from outside only: a browser's page loads again wherever it was.
  filter: isFollowed,
  getStateFromPath(path, options) {
    if (isPlain(path)) return undefined;
    const state = getStateFromPath(path, options);
    return state && withParams(state, paramsFromLink);
  },
  getPathFromState: (state, options) =>
    getPathFromState(withParams(state as LinkState, paramsForLink), options),
};
