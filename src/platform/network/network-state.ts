import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";

export interface NetworkState {
  readonly isConnected: boolean | null;
}

// Without this the library also polls an outside server to see whether the internet can be reached.
NetInfo.configure({ reachabilityShouldRun: () => false });

export const currentNetworkState = (): Promise<NetworkState> => NetInfo.fetch();

export const onNetworkState = (listener: (state: NetworkState) => void): (() => void) =>
  NetInfo.addEventListener((state: NetInfoState) => listener(state));
