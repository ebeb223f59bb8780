import {
  getPathFromState,
  getStateFromPath,
  type LinkingOptions,
  type NavigationState,
  type PartialState,
} from "@react-navigation/native";
import { brand } from "vyx-common/brand/pandovira";
import { linkingFor, paramsForLink, paramsFromLink } from "vyx-common/models/navigation";

type LinkState = PartialState<NavigationState>;

type ReadParams = typeof paramsFromLink;

/** The state with other parameters on each of its routes. */
const withParams = (state: LinkState, read: ReadParams): LinkState => ({
  ...state,
  routes: state.routes.map(({ params, state: inner, ...route }) => {
    const own = read(route.name, params as Parameters<ReadParams>[1]);
    return { ...route, ...(own && { params: own }), ...(inner && { state: withParams(inner, read) }) };
  }),
});

/** An address that names no place: the viewer starts where their session says. */
const isPlain = (path: string) => /^\/?([?#]|$)/.test(path);

/** How the navigation container turns links into screens. */
export const linking: LinkingOptions<ReactNavigation.RootParamList> = {
  ...linkingFor(brand.scheme),
  getStateFromPath(path, options) {
    if (isPlain(path)) return undefined;
    const state = getStateFromPath(path, options);
    return state && withParams(state, paramsFromLink);
  },
  getPathFromState: (state, options) =>
    getPathFromState(withParams(state as LinkState, paramsForLink), options),
};
