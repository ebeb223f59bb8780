import { streamPositionFor } from "../../ads";
import type { Timers } from "../../ports";
import type { PlaybackMarkers, ServerAdBreak } from "../playback-descriptor";
import type { EngineSource, PlayerEngine } from "../player-engine";
import { createStallWatch } from "./stall-watch";
import { createStartCheck, type EndKind, savedPosition } from "./start-check";

export interface ScreenGuardOptions {
  timers: Pick<Timers, "now" | "after">;
  engine(): PlayerEngine | null | undefined;
  /** The source loaded into the engine. */
  source: EngineSource;
  breaks: readonly ServerAdBreak[];
  markers?: PlaybackMarkers;
  /** The last position that the engine reported. */
  streamPos(): number;
  /** Where a seek goes that has not landed yet, in the stream. */
  pendingTarget?(): number | undefined;
  wantPlay(): boolean;
  /** The stream stood still, was loaded again and still stands. */
  onStalled(): void;
  /** The stream ended before it had begun, and is back at its start. */
  onReplay(): void;
}

/** Watches over one stream of a title on a player's screen. */
export function createScreenGuard(options: ScreenGuardOptions) {
  const { timers, engine, source, breaks, markers, streamPos, wantPlay, onStalled, onReplay } = options;
  const pendingTarget = () => options.pendingTarget?.();
  const check = createStartCheck({ markers, breaks });
  let closed = false;
  let reloading = false;
  let isBusy = false;

  const stall = createStallWatch({
    timers,
    onRetry: () => void reload(),
    onStalled: () => {
      if (!closed) onStalled();
    },
  });

  /** While a seek is on its way, positions say nothing about progress. */
  const watch = (busy: boolean, positionSec: number) =>
    stall.update(busy, pendingTarget() === undefined ? positionSec : undefined);

  async function goOn(stuck: PlayerEngine, targetSec: number) {
    await stuck.load({ ...source, startSec: targetSec });
    if (closed || engine() !== stuck) return;
    if (targetSec > 0) stuck.seek(targetSec);
    if (wantPlay()) await stuck.play();
  }

  async function reload() {
    const stuck = engine();
    if (!stuck || closed) return;
    reloading = true;
    const targetSec = pendingTarget() ?? streamPos();
    // Should it fail, the watch goes on counting and gives up.
    await goOn(stuck, targetSec).catch(() => {});
    reloading = false;
    if (!closed) watch(isBusy, targetSec);
  }

  return {
    /** `stored`: the viewer returns to a place kept from before, which may turn out to be the credits. */
    started(positionSec: number, from?: { stored?: boolean }) {
      check.started(positionSec, timers.now(), from);
    },
    /** The content's start when the stream's length has changed it. */
    time(positionSec: number, durationSec: number): number | undefined {
      if (!reloading) watch(isBusy, positionSec);
      const startSec = check.length(durationSec);
      if (startSec !== undefined) engine()?.seek(streamPositionFor(breaks, startSec));
      return startSec;
    },
    busy(busy: boolean) {
      isBusy = busy;
      if (!reloading || !busy) stall.update(busy);
    },
    ended({ seeking, contentSec }: { seeking: boolean; contentSec: number }): EndKind {
      const end = check.ended({ seeking, positionSec: contentSec, nowMs: timers.now() });
      stall.update(false);
      if (end === "replay") {
        engine()?.pause();
        engine()?.seek(0);
        onReplay();
      }
      return end;
    },
    saved: (positionSec: number) => savedPosition(positionSec, check.knownDuration()),
    close() {
      closed = true;
      stall.close();
    },
  };
}
