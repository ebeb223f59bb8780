import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";

export interface NetworkState {
  readonly isConnected: boolean | null;
}

// Without this the library also polls an outside server to see whether the internet can be reached.
NetInfo.configure({ reachabilityShouldRun: () => false });

/** The library takes a network whose kind it doesn't know for none. */
const stateOf = ({ type, isConnected, isInternetReachable }: NetInfoState): NetworkState => ({
  isConnected: type === "unknown" ? isInternetReachable || null : isConnected,
});

export const currentNetworkState = (): Promise<NetworkState> => NetInfo.fetch().then(stateOf);

export const onNetworkState = (listener: (state: NetworkState) => void): (() => void) =>
  NetInfo.addEventListener((state) => listener(stateOf(state)));
