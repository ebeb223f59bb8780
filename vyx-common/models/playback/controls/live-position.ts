import type { LiveState } from "../playback-snapshot";
import type { PlaybackStart } from "../start/held-start";

/** Nearer than this to the live edge, a viewer counts as watching live. */
export const LIVE_EDGE_SEC = 30;

/** How far back a live stream can be played: to the start of its programme, where that is allowed. */
const startOverSec = (start: PlaybackStart): number | undefined =>
  start.kind === "live" && start.live.startOverAllowed
    ? -Math.max(0, start.live.liveEdgeOffsetSec)
    : undefined;

/** `edgeSec` is the live edge: the seconds since the stream was joined. */
export function liveStateOf(start: PlaybackStart, positionSec: number, edgeSec: number): LiveState {
  const behindSec = Math.max(0, Math.round(edgeSec - positionSec));
  return { behindSec, atEdge: behindSec < LIVE_EDGE_SEC, canStartOver: startOverSec(start) !== undefined };
}

export const clampLiveSeek = (start: PlaybackStart, sec: number, edgeSec: number): number =>
  Math.min(Math.max(0, edgeSec), Math.max(startOverSec(start) ?? 0, Math.round(sec)));
