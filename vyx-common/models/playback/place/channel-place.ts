import type { LiveDescriptor } from "../playback-descriptor";

/** Where a viewer is on a channel. */
export interface ChannelPlace {
  /** Seconds into the programme; absent at the live edge. */
  sec?: number;
  /** When the programme on air began. */
  onAirSince?: string;
}

/** Where a channel goes on: where the viewer was in the programme for as long as it can be played, else at the live edge. */
export function channelPlace(live: LiveDescriptor, { sec, onAirSince }: ChannelPlace): ChannelPlace {
  if (live.mode === "catch-up") return { sec: sec ?? 0 };
  const { startOverAllowed, onNow } = live;
  const isSame = onAirSince === undefined || onAirSince === onNow?.start;
  return { ...(startOverAllowed && isSame && { sec }), onAirSince: onNow?.start };
}
