export interface NetworkState {
  readonly isConnected: boolean | null;
}

export const currentNetworkState = async (): Promise<NetworkState> => ({ isConnected: navigator.onLine });

export function onNetworkState(listener: (state: NetworkState) => void): () => void {
  // By the time an event arrives, `navigator.onLine` may tell of the next change already.
  const tell = ({ type }: Event) => listener({ isConnected: type === "online" });
  window.addEventListener("online", tell);
  window.addEventListener("offline", tell);
  return () => {
    window.removeEventListener("online", tell);
    window.removeEventListener("offline", tell);
  };
}
