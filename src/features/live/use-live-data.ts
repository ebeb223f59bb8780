import { useCallback, useEffect, useMemo, useState, useSyncExternalStore } from "react";
import type { FeatureToggles } from "vyx-common/models/app-config";
import {
  dayChips,
  type FirstBlocks,
  featuredChannel,
  firstBlocks,
  type Guide,
  type GuideChannel,
  type GuideDayChip,
  type GuideRow,
  type OnNowChannel,
  onNowChannels,
  type Programme,
  relativeDay,
  remindedIds,
  rowsForDay,
  stateWordKey,
  weekdayDay,
} from "vyx-common/models/live";
import { errorText, type Reminder } from "vyx-common/models/service";
import { listReminders, removeReminder, setReminder } from "../../api/client";
import { useConfig, useContentVersion, useToggles } from "../../app/config/config-provider";
import { getGuide, heldRelease, readViewer } from "../../app/content/reads";
import { useReading } from "../../app/freshness";
import { useI18n } from "../../app/locale-provider";
import { availability } from "../../app/online-reporting";
import { playNeedsSignIn } from "../../app/session/play-gate";
import { useSession } from "../../app/session/session-provider";
import { timers } from "../../platform/timers";
import { programmeTime, TIME_ZONE } from "./format";
import { guestGuide } from "./guest-guide";
import {
  createLiveStore,
  type GuideState,
  guideEndsAt,
  type LiveStore,
  liveNow,
  type ReminderProblem,
} from "./live-store";

export interface SelectedProgramme {
  p: Programme;
  channel: GuideChannel;
}

export interface LiveData extends Pick<LiveStore, "toggleReminder" | "remove"> {
  guide: GuideState;
  /** Of programmes that are still to come. */
  reminders: readonly Reminder[] | null;
  reminderError: string | null;
  /** The listed reminder that the error is about. */
  notRemoved: string | undefined;
  busy: boolean;
  toggles: FeatureToggles;
  now: number;
  guideData: Guide | null;
  channels: readonly OnNowChannel[];
  featured: OnNowChannel | undefined;
  chips: readonly GuideDayChip[];
  chip: GuideDayChip | undefined;
  setDayKey(key: string): void;
  rows: readonly GuideRow[];
  firsts: FirstBlocks;
  reminded: ReadonlySet<string>;
  remindersOn: boolean;
  selectedId: string | null;
  setSelectedId(programmeId: string | null): void;
  selected: SelectedProgramme | undefined;
  retry(): void;
  time(iso: string): string;
  dayWord(iso: string): string;
  stateWord(programme: Programme): string;
}

const NO_CHANNELS: readonly OnNowChannel[] = [];
const NO_CHIPS: readonly GuideDayChip[] = [];
const NO_ROWS: readonly GuideRow[] = [];

const createAppLive = () =>
  createLiveStore({
    reads: { getGuide },
    api: { listReminders, setReminder, removeReminder },
    timers,
    account: () => availability.beforeAction("account"),
    timeZone: TIME_ZONE,
  });

/** Keeps the guide up to date while its screen is mounted. */
function useAppLive(remindersOffered: boolean) {
  const [live] = useState(createAppLive);
  const [reloads, setReloads] = useState(0);
  const contentVersion = useContentVersion();
  useEffect(() => live.start(), [live]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another content version or a retry reloads as well.
  useEffect(() => live.load(remindersOffered), [live, remindersOffered, contentVersion, reloads]);

  const state = useSyncExternalStore(live.subscribe, live.state);
  useReading(live.reread, { endsAt: guideEndsAt(state.guide) });
  const retry = useCallback(() => setReloads((count) => count + 1), []);
  return { live, state, retry };
}

function problemText(problem: ReminderProblem | null, t: ReturnType<typeof useI18n>["t"]): string | null {
  if (!problem) return null;
  return problem.kind === "unavailable" ? t(problem.messageKey) : errorText(t, problem.error);
}

/** The programme that a day is opened with. */
function defaultProgramme(kind: GuideDayChip["kind"], { now, later, catchup }: FirstBlocks): string | null {
  if (kind === "yesterday") return catchup ?? null;
  return (kind === "today" ? now : undefined) ?? later ?? null;
}

function programmeIn(rows: readonly GuideRow[], id: string | null): SelectedProgramme | undefined {
  for (const { channel, blocks } of id === null ? [] : rows) {
    const block = blocks.find(({ p }) => p.id === id);
    if (block) return { p: block.p, channel };
  }
}

function useSelection(chip: GuideDayChip | undefined, rows: readonly GuideRow[], firsts: FirstBlocks) {
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const shown = chip && `${chip.key} ${rows.length}`;
  const [selectedFor, setSelectedFor] = useState<string>();
  if (chip && shown !== selectedFor) {
    setSelectedFor(shown);
    setSelectedId(defaultProgramme(chip.kind, firsts));
  }
  const selected = useMemo(() => programmeIn(rows, selectedId), [rows, selectedId]);
  return { selectedId, setSelectedId, selected };
}

/** The guide as this viewer may watch it. Who has to sign in first is no guest by then. */
function useOwnGuide(guide: Guide | null): Guide | null {
  const { switches } = useConfig();
  const me = useSession();
  const isGuest = me?.signedIn !== true && !playNeedsSignIn(me, switches);
  return useMemo(
    () => (guide && isGuest ? guestGuide(guide, heldRelease(), readViewer()) : guide),
    [guide, isGuest],
  );
}

/** What both Live screens show, and how the viewer changes it. */
export function useLiveData(): LiveData {
  const { locale, t } = useI18n();
  const toggles = useToggles();
  const { live, state, retry } = useAppLive(toggles.reminders);
  const { guide, reminders, busy } = state;
  const now = liveNow(state);
  const guideData = useOwnGuide(guide.status === "ok" ? guide.data : null);
  const yesterday = useOwnGuide(state.yesterday);

  const channels = useMemo(
    () => (guideData ? onNowChannels(guideData.channels, now) : NO_CHANNELS),
    [guideData, now],
  );
  // A reminder changes the guide, not its days.
  const days = guideData?.days;
  const dayBefore = yesterday?.days[0];
  const chips = useMemo(() => (days ? dayChips(days, dayBefore) : NO_CHIPS), [days, dayBefore]);
  const [dayKey, setDayKey] = useState<string | null>(null);
  const chip = chips.find(({ key }) => key === dayKey) ?? chips.find(({ kind }) => kind === "today");
  const shown = chip?.kind === "yesterday" ? yesterday : guideData;
  const rows = useMemo(() => (chip && shown ? rowsForDay(shown.channels, chip.day) : NO_ROWS), [chip, shown]);
  const firsts = useMemo(() => firstBlocks(rows, now), [rows, now]);
  const reminded = useMemo(
    () => remindedIds([guideData, yesterday], reminders),
    [guideData, yesterday, reminders],
  );
  const upcoming = useMemo(
    () => reminders?.filter(({ start }) => Date.parse(start) > now) ?? null,
    [reminders, now],
  );
  const selection = useSelection(chip, rows, firsts);

  const time = useCallback((iso: string) => programmeTime(iso, locale), [locale]);
  const today = guideData?.days[0]?.start;
  const zone = guideData?.timeZone || TIME_ZONE;
  const dayWord = useCallback(
    (iso: string) => {
      const day = today === undefined ? null : relativeDay(iso, today, zone);
      return day ? t(`live.${day}`) : weekdayDay(iso, locale, zone);
    },
    [today, zone, locale, t],
  );

  return {
    ...selection,
    guide,
    reminders: upcoming,
    reminderError: problemText(state.problem, t),
    notRemoved: state.problem?.removed,
    busy,
    toggles,
    now,
    guideData,
    channels,
    featured: featuredChannel(channels),
    chips,
    chip,
    setDayKey,
    rows,
    firsts,
    reminded,
    remindersOn:
      toggles.reminders && guideData !== null && !guideData.remindersUnavailable && reminders !== null,
    toggleReminder: live.toggleReminder,
    remove: live.remove,
    retry,
    time,
    dayWord,
    stateWord: (programme) => t(stateWordKey(programme, now, reminded.has(programme.id))),
  };
}
