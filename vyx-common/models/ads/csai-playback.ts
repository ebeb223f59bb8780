import type { EngineAdEvent } from "../playback/player-engine";
import { type AdDeadline, createAdDeadline } from "./ad-deadline";
import { createAdLoader } from "./ad-loader";
import type { AdMacros } from "./ad-macros";
import { createAdOnShow } from "./ad-on-show";
import type { AdReport } from "./ad-state";
import { createBeaconFirer } from "./beacon-firer";
import {
  breakBeforeSeek,
  type CsaiBreak,
  inOrder,
  isKnownDuration,
  planCsaiBreaks,
  podOf,
  vastMidrolls,
} from "./csai-breaks";
import type { CsaiPlaybackOptions } from "./csai-config";
import { macrosUntil, readCsaiSchedule } from "./csai-schedule";
import type { LoadedAd } from "./loaded-ad";
import { VAST_ERROR, type VastErrorCode } from "./vast-error";

/** Breaks load so long before they are due, where the player tells the time. */
export const CSAI_LEAD_SEC = 15;
/** Time reports are coarse, so a break counts as reached a little before. */
export const CUE_REACHED_EARLY_SEC = 0.25;
export const END_REACHED_EARLY_SEC = 1.5;

/** The ads that the device requests itself, for one playback. Times are seconds of content. */
export interface CsaiPlayback {
  /** Settles once the ads before the content are with the engine, or won't come. */
  prepare(): Promise<void>;
  inBreak(): boolean;
  /** Where a seek forward has to stop for a break first. */
  seekThrough(fromSec: number, toSec: number): number | undefined;
  canSkip(): boolean;
  /** For players that tell the time. For others, breaks load when they are due. */
  contentTime(positionSec: number, durationSec: number): void;
  skip(): void;
  onAdEvent(event: EngineAdEvent): void;
  close(): void;
}

type AdProgress = Extract<EngineAdEvent, { type: "adProgress" }>;

/** A planned break and what became of it. */
interface BreakRun extends CsaiBreak {
  isFinished: boolean;
  isLoading: boolean;
  hasBegunToLoad: boolean;
  /** Runs while the ads load, and on until the first of them shows. */
  deadline?: AdDeadline;
  /** Ads passed to the engine. */
  pod: readonly LoadedAd[];
  /** From 1. */
  lastStartedAd: number;
}

const PLACES = { preroll: "pre", midroll: "mid", postroll: "post" } as const;

const runOf = (adBreak: CsaiBreak): BreakRun => ({
  ...adBreak,
  isFinished: false,
  isLoading: false,
  hasBegunToLoad: false,
  pod: [],
  lastStartedAd: 0,
});

export function createCsaiPlayback(options: CsaiPlaybackOptions): CsaiPlayback {
  const {
    config,
    settings,
    personalised,
    engine,
    timers,
    resumeSec,
    prerollCap,
    autoplayed = false,
  } = options;
  const { tags, timeoutMs } = config;
  const beacons = config.beacons ?? createBeaconFirer({ ...config, timers });
  const onShow = createAdOnShow(beacons, config.skipEnabled);
  const playsAds = engine.scheduleAdBreaks !== undefined && engine.dropAdBreak !== undefined;
  const deadlines = new Set<AdDeadline>();

  const loaderWith = (macros?: AdMacros) =>
    createAdLoader({ ...config, timers, personalised, beacons, macros });
  let loader = loaderWith();
  let runs: readonly BreakRun[] = [];
  let current: BreakRun | undefined;
  let closed = false;
  let preparing = false;
  let durationSec = isKnownDuration(options.durationSec) ? options.durationSec : undefined;
  /** A tag whose breaks within the content are planned once its length is known. */
  let unplannedUrl: string | undefined;
  let isPrerollSettled = false;
  let parkedSec: number | undefined;

  function report(name: AdReport["name"], { kind, pod }: Pick<BreakRun, "kind" | "pod">, adIndex = 0) {
    if (closed) return;
    options.onAdReport?.({ name, mode: "csai", position: PLACES[kind], adIndex, podSize: pod.length });
  }

  function tellState() {
    if (!closed) options.onState(onShow.state(), onShow.canSkip());
  }

  function startDeadline({ deferred = false } = {}): AdDeadline {
    const deadline = createAdDeadline(timers, timeoutMs, { deferred });
    deadlines.add(deadline);
    return deadline;
  }

  function settlePreroll() {
    if (isPrerollSettled) return;
    isPrerollSettled = true;
    if (parkedSec !== undefined && !closed) lookAt(parkedSec);
  }

  function finish(run: BreakRun) {
    if (run.isFinished) return;
    run.isFinished = true;
    if (run.kind === "preroll") settlePreroll();
    run.deadline?.cancel();
    run.deadline = undefined;
    engine.dropAdBreak?.(run.id);
    if (current === run) current = undefined;
    if (onShow.place()?.breakId === run.id) onShow.clear();
    tellState();
    if (run.lastStartedAd > 0) report("ad_break_end", run, run.lastStartedAd);
    if (!closed) options.onBreakDone(run.id);
  }

  function hand(run: BreakRun, ads: readonly LoadedAd[]) {
    run.pod = podOf(run, ads, settings);
    if (run.pod.length === 0) {
      finish(run);
      return;
    }
    const { id, position, pod } = run;
    const engineAds = pod.map(
      ({ id: adId, media: { url, mimeType }, durationSec: length, skipOffsetSec }) => ({
        id: adId,
        url,
        mimeType,
        durationSec: length,
        skipOffsetSec,
      }),
    );
    engine.scheduleAdBreaks?.([{ id, position, ads: engineAds }]);
  }

  async function load(run: BreakRun, deadline: AdDeadline) {
    deadline.onTimeout(() => {
      if (closed || run.isFinished) return;
      report("ad_timeout", run, run.pod.length > 0 ? 1 : 0);
      finish(run);
    });
    run.hasBegunToLoad = true;
    run.isLoading = true;
    run.deadline = deadline;
    const result = await loader.loadBreak(run, deadline);
    run.isLoading = false;
    if (closed || run.isFinished) {
      deadline.cancel();
      return;
    }
    if (result.status === "ads") {
      hand(run, result.ads);
      return;
    }
    if (result.status === "failed") report("ad_error", run);
    finish(run);
  }

  function scheduleWithoutAds(added: readonly BreakRun[]) {
    if (added.length > 0) engine.scheduleAdBreaks?.(added.map(({ id, position }) => ({ id, position })));
  }

  async function planBreaks() {
    const macros = await macrosUntil(startDeadline(), config);
    if (closed) return;
    loader = loaderWith(macros);
    if (!tags.vmapUrl && durationSec === undefined) unplannedUrl = tags.vastPrerollUrl;
    const deadline = startDeadline();
    const { breaks, problem } = await readCsaiSchedule(tags, { loader, deadline, durationSec });
    if (problem) report(problem, { kind: "preroll", pod: [] });
    if (closed) return;
    const prerollAllowed = prerollCap?.allows(autoplayed) ?? true;
    runs = planCsaiBreaks({ breaks, settings, resumeSec, durationSec, prerollAllowed }).map(runOf);
    const preroll = runs.find(({ kind }) => kind === "preroll");
    scheduleWithoutAds(runs.filter((run) => run !== preroll));
    const state = deadline.state();
    if (preroll && state === "running") {
      current = preroll;
      await load(preroll, deadline);
      return;
    }
    if (preroll) {
      if (state === "timedOut") report("ad_timeout", preroll);
      preroll.isFinished = true;
    }
    deadline.cancel();
    settlePreroll();
  }

  /** Called once the content's duration is known. */
  function planMidrolls(url: string) {
    unplannedUrl = undefined;
    const breaks = vastMidrolls(url, durationSec, tags.vastFallbackUrl);
    const added = planCsaiBreaks({ breaks, settings, resumeSec, durationSec }).map(runOf);
    runs = inOrder([...runs, ...added]);
    scheduleWithoutAds(added);
  }

  function lookAt(positionSec: number) {
    if (!isPrerollSettled) {
      parkedSec = positionSec;
      return;
    }
    for (const run of runs) {
      const isLast = run.position === "end";
      const cueSec = isLast ? durationSec : run.position;
      if (run.isFinished || typeof cueSec !== "number") continue;
      const isNear = cueSec - CSAI_LEAD_SEC <= positionSec && positionSec <= cueSec;
      if (isNear && !run.hasBegunToLoad) void load(run, startDeadline({ deferred: true }));
      const earlySec = isLast ? END_REACHED_EARLY_SEC : CUE_REACHED_EARLY_SEC;
      if (positionSec >= cueSec - earlySec) run.deadline?.start();
    }
  }

  function fallDue(breakId: string, run: BreakRun | undefined) {
    if (!run || run.isFinished) {
      engine.dropAdBreak?.(breakId);
      return;
    }
    if (run.pod.length > 0) return;
    current = run;
    if (run.isLoading) run.deadline?.start();
    else void load(run, startDeadline());
  }

  function adStarted(run: BreakRun, index: number) {
    const ad = run.pod[index];
    if (!ad || run.isFinished) return;
    const { deadline } = run;
    run.deadline = undefined;
    if (deadline && !deadline.firstFrame()) {
      finish(run);
      return;
    }
    current = run;
    if (run.kind === "preroll" && index === 0) prerollCap?.played();
    onShow.start({ breakId: run.id, index }, run.pod, ad);
    tellState();
    if (run.lastStartedAd === 0) report("ad_break_start", run, index + 1);
    run.lastStartedAd = index + 1;
    report("ad_start", run, index + 1);
  }

  function adEnded(run: BreakRun, index: number) {
    const place = { breakId: run.id, index };
    const ad = run.pod[index];
    if (ad) onShow.complete(place, ad);
    if (!onShow.isShown(place)) return;
    onShow.clear();
    report("ad_complete", run, index + 1);
  }

  function adFailed(run: BreakRun, index: number, errorCode?: VastErrorCode) {
    const ad = run.pod[index];
    if (ad) onShow.fail(ad, errorCode);
    if (onShow.isShown({ breakId: run.id, index })) onShow.clear();
    if (ad && !run.isFinished) report("ad_error", run, index + 1);
    if (index === 0 && run.deadline) finish(run);
    else tellState();
  }

  function adWentOn(run: BreakRun, { index, positionSec, durationSec: length }: AdProgress) {
    onShow.progress(positionSec, length);
    if (!onShow.isOverdue()) {
      tellState();
      return;
    }
    adFailed(run, index, VAST_ERROR.duration);
    engine.skipAd?.();
  }

  return {
    async prepare() {
      if (closed || !playsAds || !(tags.vmapUrl || tags.vastPrerollUrl)) return;
      preparing = true;
      try {
        await planBreaks();
      } finally {
        preparing = false;
      }
    },
    inBreak: () => preparing || current !== undefined,
    seekThrough(fromSec, toSec) {
      const finished = new Set(runs.filter(({ isFinished }) => isFinished).map(({ id }) => id));
      return breakBeforeSeek(runs, finished, fromSec, toSec)?.position;
    },
    canSkip: onShow.canSkip,
    contentTime(positionSec, reportedSec) {
      if (closed || preparing || !playsAds) return;
      if (isKnownDuration(reportedSec)) durationSec = reportedSec;
      if (unplannedUrl && durationSec !== undefined) planMidrolls(unplannedUrl);
      lookAt(positionSec);
    },
    skip() {
      const place = onShow.place();
      const run = runs.find(({ id }) => id === place?.breakId);
      if (!place || !run || !onShow.canSkip()) return;
      onShow.skip();
      onShow.clear();
      report("ad_skip", run, place.index + 1);
      engine.skipAd?.();
    },
    onAdEvent(event) {
      if (closed) return;
      const run = runs.find(({ id }) => id === event.breakId);
      if (event.type === "due") fallDue(event.breakId, run);
      if (!run) return;
      if (event.type === "adStart") adStarted(run, event.index);
      if (event.type === "adProgress" && onShow.isShown(event)) adWentOn(run, event);
      if (event.type === "adEnd") adEnded(run, event.index);
      if (event.type === "adError") adFailed(run, event.index);
      if (event.type === "breakEnd") finish(run);
    },
    close() {
      closed = true;
      for (const deadline of deadlines) deadline.cancel();
      current = undefined;
      onShow.clear();
    },
  };
}
