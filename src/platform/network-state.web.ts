export interface NetworkState {
  readonly isConnected: boolean | null;
}

const state = (): NetworkState => ({ isConnected: navigator.onLine });

export const currentNetworkState = async (): Promise<NetworkState> => state();

export function onNetworkState(listener: (state: NetworkState) => void): () => void {
  const tell = () => listener(state());
  window.addEventListener("online", tell);
  window.addEventListener("offline", tell);
  return () => {
    window.removeEventListener("online", tell);
    window.removeEventListener("offline", tell);
  };
}
