import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";

export interface NetworkState {
  readonly isConnected: boolean | null;
}

// Without this the library also asks an outside server, again and again, whether the internet answers.
NetInfo.configure({ reachabilityShouldRun: () => false });

export const currentNetworkState = (): Promise<NetworkState> => NetInfo.fetch();

export const onNetworkState = (listener: (state: NetworkState) => void): (() => void) =>
  NetInfo.addEventListener((state: NetInfoState) => listener(state));
