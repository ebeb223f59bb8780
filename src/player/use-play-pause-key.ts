import { useRemoteAction } from "../tv/use-remote-action";

/** The remote's play/pause key does what the button on the screen does. */
export const usePlayPauseKey = ({ togglePlay }: { togglePlay(): void }, enabled = true): void =>
  useRemoteAction((action) => {
    if (action !== "playPause") return false;
    togglePlay();
    return true;
  }, enabled);
