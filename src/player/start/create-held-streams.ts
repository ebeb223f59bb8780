import { NO_ADS, allowsHeld as noAnswer, type PlaybackDescriptor } from "vyx-common/models/playback";
import { ApiError, type Me, NETWORK_ERROR } from "vyx-common/models/service";

export { noAnswer };

export interface StartOrHeldResult {
  d: PlaybackDescriptor;
  /** The descriptor is from an earlier start, because the service didn't respond. */
  held: boolean;
}

/** The profile whose descriptors may be kept: an adult's. */
export const holderOf = (me: Me | null): string | null =>
  me?.signedIn && me.activeProfile && me.activeProfile.kind !== "kids" ? me.activeProfile.id : null;

/** Keeps the last descriptor of each title, for when the service doesn't respond. In memory, for one profile. */
export function createHeldStreams() {
  const streams = new Map<string, PlaybackDescriptor>();
  const handedOut = new Set<string>();
  let owner: string | null = null;

  function clearHeld() {
    streams.clear();
    handedOut.clear();
  }

  function setHeldOwner(me: Me | null) {
    const next = holderOf(me);
    if (next === owner) return;
    clearHeld();
    owner = next;
  }

  function holdStream(titleId: string, descriptor: PlaybackDescriptor) {
    if (!owner || !titleId || !descriptor.sessionId || !descriptor.streamUrl) return;
    streams.set(titleId, descriptor);
  }

  function heldStream(titleId: string): PlaybackDescriptor | undefined {
    const descriptor = owner ? streams.get(titleId) : undefined;
    if (!descriptor) return undefined;
    handedOut.add(descriptor.sessionId);
    return descriptor.ads.mode === "csai" ? { ...descriptor, ads: NO_ADS } : descriptor;
  }

  function dropHeld(titleId: string, streamUrl?: string) {
    if (streamUrl === undefined || streams.get(titleId)?.streamUrl === streamUrl) streams.delete(titleId);
  }

  /** The service ended this session: nobody may play on it again. */
  function dropSession(sessionId: string) {
    for (const [titleId, descriptor] of streams) {
      if (descriptor.sessionId === sessionId) streams.delete(titleId);
    }
  }

  async function startOrHeld(
    titleId: string,
    start: (titleId: string) => Promise<PlaybackDescriptor>,
  ): Promise<StartOrHeldResult> {
    const startedBy = owner;
    try {
      const d = await start(titleId);
      if (owner === startedBy) holdStream(titleId, d);
      return { d, held: false };
    } catch (error) {
      const d = noAnswer(error) ? heldStream(titleId) : undefined;
      if (!d) throw error;
      return { d, held: true };
    }
  }

  function heldOrDown(titleId: string): StartOrHeldResult {
    const d = heldStream(titleId);
    if (!d) throw new ApiError(0, NETWORK_ERROR);
    return { d, held: true };
  }

  return {
    setHeldOwner,
    holdStream,
    heldStream,
    dropHeld,
    clearHeld,
    startOrHeld,
    heldOrDown,
    dropSession,
    /** Whether a session plays, or played, with a kept descriptor. */
    isHeldSession: (sessionId: string) => handedOut.has(sessionId),
  };
}
