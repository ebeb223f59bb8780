import { progressSaved } from "../../models/playback/progress-saved";
import {
  beatOutcome,
  heartbeatMs,
  type KidsStopCode,
  positionParam,
} from "../../models/playback/session-rules";
import type { PlaybackStart } from "../../models/playback/start/held-start";
import { type PlayFailure, playFailure } from "../../models/playback/start/play-failure";
import { type PlayIntent, type PlayItem, playIntent } from "../../models/playback/start/play-item";
import {
  askService,
  type PlaybackStartContext,
  type PlaybackStartResult,
  startPlayback,
} from "../../models/playback/start/start-playback";
import type { Timers, Unsubscribe } from "../../models/ports";
import type { ApiClient } from "../../models/service";

export interface PlaybackProgress {
  saveProgress(
    itemId: string,
    position: { positionSec: number; durationSec: number; titleId?: string },
  ): void;
  flush?(): unknown;
}

export interface PlaybackSessionOptions {
  api: Pick<ApiClient, "startPlayback" | "startLivePlayback" | "heartbeat" | "stopSession">;
  timers: Timers;
  /** Seconds of content, once known. */
  position(): number | undefined;
  duration(): number | undefined;
  /** Context of a start besides the item. Without it, only the service can start a playback. */
  context?(): Omit<PlaybackStartContext, "item" | "api" | "timers">;
  progress?: PlaybackProgress;
  /** Another screen took over. */
  onEnded?(): void;
  onKidsStop?(code: KidsStopCode): void;
  /** The service has taken a heartbeat of the session that still runs. */
  onBeatAccepted?(): void;
  onAuthRequired?(intent: PlayIntent, item: PlayItem): void;
}

type Unavailable = Extract<PlaybackStartResult, { path: "unavailable" }>["state"];

export type SessionRequest =
  | { kind: "started"; start: PlaybackStart }
  /** Something else was asked for meanwhile. */
  | { kind: "left" }
  | { kind: "serviceUnavailable"; state: Unavailable }
  | PlayFailure;

interface Running {
  item: PlayItem;
  start: PlaybackStart;
  /** Empty when the service knows nothing of it. */
  sessionId: string;
  cancelBeats: Unsubscribe;
}

const descriptorOf = (start: PlaybackStart) => (start.kind === "title" ? start.descriptor : start.live);

/** Starts items one after the other and keeps a session for the one that plays. */
export function createStreamSession(options: PlaybackSessionOptions) {
  const { api, timers, context, progress } = options;
  let running: Running | undefined;
  let request = 0;
  let mustFlush = false;

  /** Captures the position; the returned function saves it on the device if the service didn't take it. */
  function noteProgress({ item, start }: Running): () => void {
    const positionSec = positionParam(options.position());
    const durationSec = options.duration() ?? 0;
    if (item.kind !== "title" || start.kind !== "title" || positionSec === undefined || !(durationSec > 0)) {
      return () => {};
    }
    const { titleId } = start.descriptor;
    const record = {
      positionSec,
      durationSec: Math.max(1, Math.round(durationSec)),
      ...(titleId !== item.titleId && { titleId }),
    };
    return () => {
      try {
        progress?.saveProgress(item.titleId, record);
      } catch {
        // The next start goes back a little.
      }
    };
  }

  function end(): Running | undefined {
    const ended = running;
    running = undefined;
    ended?.cancelBeats();
    return ended;
  }

  async function stopAt(ended: Running | undefined): Promise<void> {
    if (!ended) return;
    const keep = noteProgress(ended);
    if (!ended.sessionId) {
      keep();
      return;
    }
    try {
      await api.stopSession(ended.sessionId, positionParam(options.position()));
    } catch {
      keep();
      mustFlush = true;
      return;
    }
    progressSaved();
  }

  function beatFailed(error: unknown, keep: () => void) {
    const outcome = beatOutcome(error);
    if (outcome === "ok") {
      keep();
      mustFlush = true;
    } else if (outcome === "elsewhere") {
      end();
      options.onEnded?.();
    } else {
      void stopAt(end());
      options.onKidsStop?.(outcome);
    }
  }

  async function beat() {
    const session = running;
    if (!session) return;
    const keep = noteProgress(session);
    if (!session.sessionId) {
      keep();
      return;
    }
    try {
      await api.heartbeat(session.sessionId, positionParam(options.position()));
    } catch (error) {
      if (running === session) beatFailed(error, keep);
      return;
    }
    if (running !== session) return;
    if (mustFlush) {
      mustFlush = false;
      progress?.flush?.();
    }
    options.onBeatAccepted?.();
  }
  const beatNow = () => void beat();

  function refused(err: unknown, item: PlayItem): SessionRequest {
    const failure = playFailure(err);
    if (failure.kind === "auth") options.onAuthRequired?.(playIntent(item), item);
    return failure;
  }

  return {
    sessionId: () => running?.sessionId,
    path: () => running && (running.sessionId ? "signed" : "held"),
    async request(item: PlayItem): Promise<SessionRequest> {
      void stopAt(end());
      request += 1;
      const mine = request;
      const result = await (context
        ? startPlayback({ ...context(), item, api, timers })
        : askService(item, api));
      if (mine !== request) {
        const { sessionId = "" } = result.ok ? descriptorOf(result.start) : {};
        if (sessionId) api.stopSession(sessionId).catch(() => {});
        return { kind: "left" };
      }
      if (!result.ok) {
        return result.path === "unavailable"
          ? { kind: "serviceUnavailable", state: result.state }
          : refused(result.err, item);
      }
      const { start } = result;
      const { sessionId, heartbeatSec } = descriptorOf(start);
      running = { item, start, sessionId, cancelBeats: timers.every(heartbeatMs(heartbeatSec), beatNow) };
      return { kind: "started", start };
    },
    beatNow,
    stop(): Promise<void> {
      request += 1;
      return stopAt(end());
    },
  };
}
