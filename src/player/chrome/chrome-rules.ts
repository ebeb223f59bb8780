import type { AdState } from "vyx-common/models/ads";
import type { RemoteAction } from "vyx-common/tv";

/** Last reported state of a screen's client-side ads. */
export interface DeviceAdState {
  ad: AdState | null;
  canSkip: boolean;
}

export const csaiBreakOn = ({ ad }: Pick<DeviceAdState, "ad">): boolean => ad !== null;

/** During a client-side ad only the top bar stays: the ad can be left, but not controlled. */
export const fullPlayerChrome = (topBar: boolean, breakOn: boolean) => ({
  topBar,
  contentControls: topBar && !breakOn,
});

export const inlinePlayerChrome = (breakOn: boolean) => ({ mute: true, contentControls: !breakOn });

/** What a key of the remote control does during a client-side ad. */
export const tvBreakKey = (action: RemoteAction): "leave" | "taken" =>
  action === "back" ? "leave" : "taken";
