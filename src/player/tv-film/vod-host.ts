import {
  beatAccepted,
  beatUnanswered,
  ensureStream,
  grantEnded,
  renewalAllowed,
  renewStream,
  type StreamDeps,
  type StreamGrant,
  type StreamOutcome,
} from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import { ELSEWHERE_NOTICE, noticeFor, PLAYBACK_NOTICE, type PlayerNotice } from "vyx-common/tv";
import { renewalNotice } from "../grants/renewal-notice";
import type { StartPlace, TitlePlaces } from "../start/create-title-places";

export type VodHostState =
  | { kind: "loading" }
  | { kind: "playing"; grant: StreamGrant; start: StartPlace }
  | { kind: "notice"; notice: PlayerNotice }
  /** The service didn't respond. */
  | { kind: "down" }
  /** The application is in the background, or another screen covers this one. */
  | { kind: "suspended" };

export interface VodHostOptions {
  titleId: string;
  places: TitlePlaces;
  /** As the viewer's sign-in state is at the time. */
  streamDeps(): StreamDeps;
  noAnswer(error: unknown): boolean;
  /** A start is about to be requested. */
  beforeStart(): void;
  dropHeld(titleId: string, streamUrl: string): void;
  stopLate(sessionId: string): void;
  /** The service wants another sign-in. */
  onAuthRequired(): void;
  onLeave(): void;
  onNext(episodeId: string): void;
}

/** After so long without a moving picture, another stream isn't worth the wait. */
const PATIENCE_MS = 30_000;

const LOADING: VodHostState = { kind: "loading" };
const SUSPENDED: VodHostState = { kind: "suspended" };

/** Gets a title its streams, one after another, for as long as its player is open. */
export function createVodHost(options: VodHostOptions) {
  const { titleId, places, streamDeps, dropHeld, stopLate } = options;
  const changes = createListeners();
  let state: VodHostState = LOADING;
  let grant: StreamGrant | null = null;
  let renewalTimes: number[] = [];
  /** Since when the viewer has waited for a moving picture, in ms. */
  let waitingSince = 0;
  let hasPlayed = false;
  let requests = 0;
  let isAway = false;
  let isOver = false;

  function show(next: VodHostState) {
    state = next;
    changes.emit();
  }

  function showNotice(notice: PlayerNotice | "signOut") {
    if (notice === "signOut") options.onAuthRequired();
    else show({ kind: "notice", notice });
  }

  function endGrant() {
    if (grant) grant = grantEnded(grant);
  }

  /** Only the newest request's response counts. A session that nobody waits for any more ends at once. */
  async function request(
    ask: () => Promise<StreamOutcome>,
    onRefused: (outcome: Exclude<StreamOutcome, { grant: StreamGrant }>) => void,
  ) {
    requests += 1;
    const own = requests;
    show(LOADING);
    const startOf = places.next(titleId);
    const outcome = await ask();
    const isWanted = () => own === requests && !isOver;
    if (!("grant" in outcome)) {
      if (isWanted()) onRefused(outcome);
      return;
    }
    const start = await startOf(outcome.grant.descriptor, outcome.grant.held);
    if (isWanted() && !isAway) {
      grant = outcome.grant;
      hasPlayed = false;
      show({ kind: "playing", grant, start });
    } else {
      stopLate(outcome.grant.sessionId);
      if (isWanted()) show(SUSPENDED);
    }
  }

  function open() {
    waitingSince = streamDeps().now();
    options.beforeStart();
    void request(
      () => ensureStream(titleId, grant, streamDeps()),
      (outcome) => {
        if (outcome.kind === "error" && options.noAnswer(outcome.err)) show({ kind: "down" });
        else showNotice(noticeFor(outcome));
      },
    );
  }

  function leaveBy(way: () => void) {
    if (isOver) return;
    isOver = true;
    way();
  }

  return {
    state: () => state,
    subscribe: changes.add,
    open,
    retry: open,
    leave: () => leaveBy(options.onLeave),
    next: (episodeId: string) => leaveBy(() => options.onNext(episodeId)),
    beatAccepted() {
      // From here on, the session is as good as a new one.
      if (grant) grant = { ...beatAccepted(grant, streamDeps().now()), held: undefined };
    },
    beatUnanswered() {
      if (grant) grant = beatUnanswered(grant, streamDeps().now());
    },
    /** The viewer has got this far. */
    reached(sec: number) {
      hasPlayed = true;
      places.reached(sec);
    },
    /** Playback is over, and the viewer is to know why. */
    ended(notice: PlayerNotice | "signOut") {
      if (isOver) return;
      const last = grant;
      endGrant();
      if (last && notice === PLAYBACK_NOTICE) dropHeld(titleId, last.streamUrl);
      // The session of a kept descriptor may have expired long ago, which doesn't mean that another screen plays.
      if (last?.held && notice === ELSEWHERE_NOTICE) open();
      else showNotice(notice);
    },
    suspended() {
      if (isOver) return;
      endGrant();
      show(SUSPENDED);
    },
    /** The stream broke. True when another takes its place. */
    failed(): boolean {
      const broken = grant;
      const deps = streamDeps();
      const now = deps.now();
      if (broken) dropHeld(titleId, broken.streamUrl);
      if (hasPlayed) waitingSince = now;
      const isHopeless = now - waitingSince >= PATIENCE_MS || !renewalAllowed(renewalTimes, now);
      if (!broken || isOver || isHopeless) return false;
      renewalTimes = [...renewalTimes, now];
      endGrant();
      void request(
        () => renewStream(broken, undefined, deps),
        (outcome) => showNotice(renewalNotice(outcome)),
      );
      return true;
    },
    /** Whether the viewer can see the player. */
    seen(isSeen: boolean) {
      isAway = !isSeen;
      if (isSeen && state === SUSPENDED) open();
    },
    close() {
      isOver = true;
    },
  };
}

export type VodHost = ReturnType<typeof createVodHost>;
