export interface NetworkState {
  readonly isConnected: boolean | null;
}

export const currentNetworkState = async (): Promise<NetworkState> => ({ isConnected: navigator.onLine });

export function onNetworkState(listener: (state: NetworkState) => void): () => void {
  // By the time an event arrives, `navigator.onLine` may already hold the next state.
  const emit = ({ type }: Event) => listener({ isConnected: type === "online" });
  window.addEventListener("online", emit);
  window.addEventListener("offline", emit);
  return () => {
    window.removeEventListener("online", emit);
    window.removeEventListener("offline", emit);
  };
}
