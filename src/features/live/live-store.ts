import type { TextKey } from "vyx-common/brand";
import type { FeatureState } from "vyx-common/models/availability";
import type { ContentReads } from "vyx-common/models/content";
import { dayBefore, type Guide, type Programme, remindedIds, serverClock } from "vyx-common/models/live";
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import { type ApiClient, createResponseOrder, isAbortError, type Reminder } from "vyx-common/models/service";
import type { Occasion } from "../../app/freshness";
import { markedGuide } from "./marked-guide";

export const CLOCK_MS = 30_000;

export type GuideState =
  { status: "loading" } | { status: "failed"; err: unknown } | { status: "ok"; data: Guide; readAt: number };

/** Why a reminder wasn't set or removed. */
export type ReminderProblem = (
  | { kind: "unavailable"; messageKey: TextKey }
  | { kind: "failed"; error: unknown }
) & {
  /** The programme whose reminder was to be removed from the list. */
  removed?: string;
};

export interface LiveState {
  guide: GuideState;
  yesterday: Guide | null;
  /** Null until they are known, and while they aren't offered. */
  reminders: readonly Reminder[] | null;
  problem: ReminderProblem | null;
  busy: boolean;
  /** The device's time as of the last step, in ms. */
  clock: number;
}

export interface LiveSources {
  reads: Pick<ContentReads, "getGuide">;
  api: Pick<ApiClient, "listReminders" | "setReminder" | "removeReminder">;
  timers: Pick<Timers, "now" | "every">;
  account(): FeatureState;
  /** For a guide that names no zone. */
  timeZone: string;
}

export interface LiveStore {
  state(): LiveState;
  subscribe(listener: () => void): Unsubscribe;
  /** Starts the clock; returns a function that stops it. */
  start(): Unsubscribe;
  /** Loads everything; returns a function that cancels it. */
  load(remindersOffered: boolean): Unsubscribe;
  /** Reloads in the background what was loaded when the screen was opened. */
  reread(occasion: Occasion): void;
  toggleReminder(programme: Programme): Promise<void>;
  remove(programmeId: string): Promise<void>;
}

export const liveNow = ({ guide, clock }: Pick<LiveState, "guide" | "clock">): number =>
  guide.status === "ok" ? serverClock(guide.data.now, guide.readAt, clock) : clock;

/** The device's time at which the guide's "today" is over: from then on it would be yesterday. */
export function guideEndsAt(guide: GuideState): number | undefined {
  const today = guide.status === "ok" ? guide.data.days[0] : undefined;
  if (!today || guide.status !== "ok") return undefined;
  return guide.readAt + Date.parse(today.end) - serverClock(guide.data.now, guide.readAt, guide.readAt);
}

const byStart = (one: Reminder, other: Reminder) => Date.parse(one.start) - Date.parse(other.start);

/** The guide, the viewer's reminders and a clock that follows the service's. */
export function createLiveStore({ reads, api, timers, account, timeZone }: LiveSources): LiveStore {
  const changes = createListeners();
  const guideRequest = createResponseOrder();
  const remindersRequest = createResponseOrder();
  /** Everything that the viewer has set or removed: a guide that was requested before doesn't know it. */
  const reminderChanges: { id: string; reminder: boolean }[] = [];
  let remindersOffered = false;
  let state: LiveState = {
    guide: { status: "loading" },
    yesterday: null,
    reminders: null,
    problem: null,
    busy: false,
    clock: timers.now(),
  };

  function set(change: Partial<LiveState>) {
    state = { ...state, ...change };
    changes.emit();
  }

  async function loadYesterday({ days, timeZone: zone }: Guide, signal?: AbortSignal) {
    const [today] = days;
    if (!today) return;
    const from = dayBefore(today.start, zone || timeZone);
    const yesterday = await reads.getGuide({ from, days: 1 }, signal).catch(() => null);
    // A guide that has moved on to the next day has another yesterday.
    const shown = state.guide.status === "ok" ? state.guide.data.days[0] : today;
    if (shown?.start === today.start) set({ yesterday });
  }

  async function loadGuide(signal?: AbortSignal) {
    const isNewest = guideRequest();
    const known = reminderChanges.length;
    try {
      const guide = await reads.getGuide({}, signal);
      if (!isNewest()) return;
      const data = reminderChanges
        .slice(known)
        .reduce((marked, { id, reminder }) => markedGuide(marked, id, reminder), guide);
      const readAt = timers.now();
      set({ guide: { status: "ok", data, readAt }, clock: readAt });
      await loadYesterday(data, signal);
    } catch (err) {
      if (!isAbortError(err) && state.guide.status !== "ok") set({ guide: { status: "failed", err } });
    }
  }

  async function loadReminders(signal?: AbortSignal) {
    const isNewest = remindersRequest();
    if (!remindersOffered) set({ reminders: null });
    if (!remindersOffered || account().state !== "available") return;
    try {
      const { items } = await api.listReminders(signal);
      if (isNewest()) set({ reminders: items });
    } catch {
      // The last list stays.
    }
  }

  function loadAll(signal?: AbortSignal) {
    void loadGuide(signal);
    void loadReminders(signal);
  }

  const tick = () => set({ clock: timers.now() });

  /** Clears the last problem; false when the account can't be changed now. */
  function mayChange(removed?: string): boolean {
    const feature = account();
    const isAvailable = feature.state === "available";
    set({ problem: isAvailable ? null : { kind: "unavailable", messageKey: feature.messageKey, removed } });
    return isAvailable;
  }

  const others = (programmeId: string) => (state.reminders ?? []).filter(({ id }) => id !== programmeId);

  function mark(programmeId: string, reminder: boolean, reminders: LiveState["reminders"]) {
    const { guide, yesterday } = state;
    reminderChanges.push({ id: programmeId, reminder });
    // Drops the responses of lists that were requested before.
    remindersRequest()();
    set({
      reminders,
      guide:
        guide.status === "ok" ? { ...guide, data: markedGuide(guide.data, programmeId, reminder) } : guide,
      yesterday: yesterday && markedGuide(yesterday, programmeId, reminder),
    });
  }

  async function removeReminder(programmeId: string) {
    await api.removeReminder(programmeId);
    mark(programmeId, false, others(programmeId));
  }

  async function setReminder(programmeId: string) {
    const reminder = await api.setReminder(programmeId);
    mark(programmeId, true, reminder ? [...others(programmeId), reminder].sort(byStart) : state.reminders);
  }

  const isReminded = (programmeId: string) => {
    const guide = state.guide.status === "ok" ? state.guide.data : null;
    return remindedIds([guide, state.yesterday], state.reminders).has(programmeId);
  };

  return {
    state: () => state,
    subscribe: changes.add,
    start: () => timers.every(CLOCK_MS, tick),
    load(offered) {
      remindersOffered = offered;
      const run = new AbortController();
      if (state.guide.status !== "ok") set({ guide: { status: "loading" } });
      loadAll(run.signal);
      return () => run.abort();
    },
    reread(occasion) {
      if (occasion === "opened") return;
      tick();
      loadAll();
    },
    async toggleReminder({ id }) {
      if (!mayChange()) return;
      set({ busy: true });
      try {
        await (isReminded(id) ? removeReminder(id) : setReminder(id));
      } catch (error) {
        set({ problem: { kind: "failed", error } });
      }
      set({ busy: false });
      void loadReminders();
    },
    async remove(programmeId) {
      if (!mayChange(programmeId)) return;
      try {
        await removeReminder(programmeId);
      } catch (error) {
        set({ problem: { kind: "failed", error, removed: programmeId } });
      }
    },
  };
}
