import { localDate } from "../../i18n";
import type { StoragePort, Timers } from "../ports";
import { map, number, readValue, record, text, type ValueOf } from "../values";

export const WATCH_TIME_KEY = "session.watched";

/** The last day on which a child watched, by the market's calendar. */
const watchedRule = record({ day: text, sec: number });
interface Watched extends ValueOf<typeof watchedRule> {}

/** How long each child has watched today, as far as the service has said or this device has counted. */
export interface WatchTime {
  restore(): Promise<void>;
  /** In seconds. */
  today(profileId: string): number;
  /** The service says so. It may not have heard yet of what was watched here. */
  said(profileId: string, sec: number): void;
  add(profileId: string, sec: number): void;
  forget(profileIds: readonly string[]): void;
}

export function createWatchTime(storage: StoragePort, timers: Pick<Timers, "now">): WatchTime {
  let watched: ReadonlyMap<string, Watched> = new Map();

  const dayNow = () => localDate(new Date(timers.now()));

  function today(profileId: string): number {
    const last = watched.get(profileId);
    return last?.day === dayNow() ? last.sec : 0;
  }

  function hold(next: ReadonlyMap<string, Watched>) {
    watched = next;
    // Should this fail, the next start counts from less.
    storage.set(WATCH_TIME_KEY, JSON.stringify(Object.fromEntries(watched))).catch(() => {});
  }

  const keep = (profileId: string, sec: number) =>
    hold(new Map(watched).set(profileId, { day: dayNow(), sec }));

  return {
    async restore() {
      try {
        const stored: unknown = JSON.parse((await storage.get(WATCH_TIME_KEY)) ?? "{}");
        watched = new Map(Object.entries(readValue(map(watchedRule), stored) ?? {}));
      } catch {
        // Nothing is kept then.
      }
    },
    today,
    said(profileId, sec) {
      if (sec > today(profileId)) keep(profileId, sec);
    },
    add: (profileId, sec) => keep(profileId, today(profileId) + sec),
    forget: (profileIds) => hold(new Map([...watched].filter(([id]) => !profileIds.includes(id)))),
  };
}
