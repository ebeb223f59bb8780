import type { PlaybackInfo, PlaybackSnapshot, PlayerError } from "./playback-snapshot";
import type { EngineKind } from "./player-engine";

const MILESTONES_PERCENT = [25, 50, 75];
/** A position that is this far off was sought. */
const SEEK_SEC = 2;

export type TrackedSnapshot = Pick<
  PlaybackSnapshot,
  "info" | "status" | "live" | "positionSec" | "durationSec" | "ad" | "error" | "adEvents"
>;

export interface PlaybackEvent {
  event: string;
  properties: Readonly<Record<string, unknown>>;
}

/** An event's name, with the properties of its own. */
type Noticed = readonly [event: string, properties?: PlaybackEvent["properties"]];

const contentId = (info: PlaybackInfo) =>
  info.kind === "channel" ? `live:${info.channelId}` : (info.titleId ?? "");

function errorCode(error: PlayerError | undefined): string {
  if (!error) return "UNKNOWN";
  return "code" in error ? error.code : error.kind;
}

/** Derives analytics events from how a playback changes. */
export function createPlaybackTracker({ playerEngine }: { playerEngine?: EngineKind } = {}) {
  let loadingSince: number | undefined;
  let started = false;
  let reached = new Set<number>();
  let sample: { positionSec: number; at: number } | undefined;

  function statusEvents(previous: TrackedSnapshot, current: TrackedSnapshot, now: number) {
    const events: Noticed[] = [];
    const { status } = current;
    if (status === "playing" && !started) {
      started = true;
      const startupMs = loadingSince === undefined ? 0 : Math.max(0, now - loadingSince);
      events.push(["player_start", { startup_ms: startupMs }]);
    } else if (previous.status === "playing") {
      if (status === "paused") events.push(["player_pause"]);
      if (status === "buffering") events.push(["player_rebuffer"]);
    }
    if (status === previous.status) return events;
    if (status === "ended") events.push(["player_complete"]);
    if (status === "error") events.push(["player_error", { error_code: errorCode(current.error) }]);
    return events;
  }

  function seekEvents(positionSec: number, now: number): Noticed[] {
    const from = sample;
    sample = { positionSec, at: now };
    if (!from) return [];
    const expectedSec = from.positionSec + Math.max(0, now - from.at) / 1000;
    const isOff = (sec: number) => Math.abs(positionSec - sec) >= SEEK_SEC;
    if (!isOff(expectedSec) || !isOff(from.positionSec)) return [];
    return [["player_seek", { from_sec: Math.round(from.positionSec) }]];
  }

  function progressEvents({ live, positionSec, durationSec }: TrackedSnapshot): Noticed[] {
    if (live || durationSec <= 0) return [];
    const percent = (positionSec / durationSec) * 100;
    const passed = MILESTONES_PERCENT.filter((milestone) => milestone <= percent && !reached.has(milestone));
    for (const milestone of passed) reached.add(milestone);
    return passed.map((milestone) => ["player_progress", { percent: milestone }]);
  }

  return {
    next(previous: TrackedSnapshot, current: TrackedSnapshot, now: number): PlaybackEvent[] {
      const info = current.info ?? previous.info;
      if (!info) return [];
      const common = {
        content_id: contentId(info),
        content_kind: info.kind,
        live: current.live,
        position_sec: Math.round(current.positionSec),
        duration_sec: Math.round(current.durationSec),
        ...(playerEngine && { player_engine: playerEngine }),
      };
      const reports = (current.adEvents ?? []).filter((report) => !previous.adEvents?.includes(report));
      const adEvents = reports.map(({ name, mode, position, adIndex, podSize }): Noticed => {
        const place = { break_position: position, ad_index: adIndex, pod_size: podSize };
        return [name, { ad_mode: mode, ...place }];
      });
      if (current.status === "loading" && previous.status !== "loading") {
        loadingSince = now;
        started = false;
        reached = new Set();
        sample = undefined;
      }
      const events = [...adEvents, ...statusEvents(previous, current, now)];
      if (started && !current.ad && ["playing", "paused", "buffering"].includes(current.status)) {
        events.push(...seekEvents(current.positionSec, now), ...progressEvents(current));
      }
      return events.map(([event, properties]) => ({ event, properties: { ...common, ...properties } }));
    },
  };
}
