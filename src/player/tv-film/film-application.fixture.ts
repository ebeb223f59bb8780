import { createPrerollCap } from "vyx-common/models/ads";
import type { ContentRelease } from "vyx-common/models/content";
import { createLocalFirstStore, type LocalFirstStore } from "vyx-common/models/local-first";
import { createFakePlayerEngine } from "vyx-common/models/memory-ports";
import { renewalAllowed, startPlayback } from "vyx-common/models/playback";
import type { StoragePort, Timers } from "vyx-common/models/ports";
import type { ApiClient } from "vyx-common/models/service";
import { playWanted, seekControls } from "vyx-common/tv";
import { createPendingProgress } from "../session/create-pending-progress";
import { startLateSession } from "../session/late-session";
import { createLiveSessions } from "../session/live-sessions";
import { createPlaybackSession } from "../session/playback-session";
import { createDeviceSession, createServerSession } from "../session/stream-session";
import { createHeldStreams, noAnswer } from "../start/create-held-streams";
import { createTitlePlaces } from "../start/create-title-places";
import { hostSessionOptions } from "../stream/host-session-options";
import { createStreamHost, type FullPlayerState } from "../stream/stream-host";
import { createTvEngineDriver } from "./tv-engine-driver";

const AVAILABLE = { state: "available" } as const;

/** Where somebody is in a film or an episode. */
export interface ItemPlace {
  itemId: string;
  sec: number;
}

export interface FilmApplicationOptions {
  durationSec: number;
  profileId: string;
  release: ContentRelease;
  storage: StoragePort;
  timers: Timers;
  random(): number;
  api: Pick<
    ApiClient,
    | "postSync"
    | "getSyncResults"
    | "getSyncState"
    | "heartbeat"
    | "stopSession"
    | "startPlayback"
    | "startLivePlayback"
  >;
  /**
   * Playback goes on from here, where the viewer didn't ask for it. `openedAt`: when they opened the film, while they
   * have seen nothing of it.
   */
  onWentOn(place: ItemPlace, openedAt: number | undefined): void;
  onWatched(place: ItemPlace): void;
  /** The device keeps where the viewer is. */
  onKept(place: ItemPlace): void;
}

/** All of the application that knows of places in films, on one device. There is no picture: it runs when told to. */
export function createFilmApplication(options: FilmApplicationOptions) {
  const { durationSec, release, storage, timers, random, api } = options;
  const store = createLocalFirstStore({
    storage,
    api,
    timers,
    random,
    maxItems: 200,
    newKey: () => `${random()}`,
  });
  void store.setOwner(options.profileId);
  const keeping =
    (save: LocalFirstStore["saveProgress"]): LocalFirstStore["saveProgress"] =>
    (itemId, progress) => {
      options.onKept({ itemId, sec: progress.positionSec });
      save(itemId, progress);
    };
  const live = createLiveSessions();
  const held = createHeldStreams();
  const pending = createPendingProgress({
    storage: () => storage,
    stopSession: api.stopSession,
    onBackOnline: () => () => {},
    liveBeat: live.liveBeat,
    now: timers.now,
  });
  const endSession = (sessionId: string) => live.endSession(sessionId, api.stopSession).catch(() => {});

  async function start(titleId: string) {
    await store.loaded();
    const resumeSec = (id: string) => store.progress(id)?.positionSec;
    const result = await startPlayback({
      item: { kind: "title", titleId },
      api,
      timers,
      release,
      session: { signedIn: true },
      resumeSec,
    });
    if (!result.ok || result.start.kind !== "title") throw new Error("The release has no such film");
    return result.start.descriptor;
  }

  function openFilm(titleId: string, startSec?: number) {
    const host = createStreamHost({
      mode: { kind: "vod", titleId, startSec },
      places: createTitlePlaces({ startSec, store: () => store, timers }),
      startTitle: (id) => held.startOrHeld(id, start),
      startLive: () => Promise.reject(new Error("A film is no channel")),
      renewalAllowed,
      noAnswer,
      endSession,
      dropHeld: held.dropHeld,
      now: timers.now,
      beforeStart() {},
      onAuthRequired() {},
    });
    host.watchedBy(options.profileId);
    let screen: ReturnType<typeof play> | undefined;
    let isFirst = true;
    let openedAt: number | undefined = timers.now();

    function play(state: Extract<FullPlayerState, { status: "vod" }>) {
      let isPlaced = isFirst && startSec !== undefined;
      isFirst = false;
      let fake = createFakePlayerEngine();
      let beganSec = 0;
      let nextSec: number | undefined;
      const driver = createTvEngineDriver({
        descriptor: state.d,
        titleId,
        start: state.start,
        timers,
        choice: {
          kind: "standard",
          engine(callbacks) {
            fake = createFakePlayerEngine(callbacks);
            fake.state.duration = durationSec;
            return fake.engine;
          },
        },
        adRules: { ads: false, skip: false, csai: () => undefined },
        prerollCap: createPrerollCap(timers),
        beatNow: () => session.beatNow(),
        onPosition: host.reached,
        onFirstPicture() {},
        onTracks() {},
        onStopped() {},
        onPlayAfterEnd() {},
        onBroken: host.broke,
        onFailure: host.failed,
      });
      const sessionOptions = hostSessionOptions({
        host,
        vod: state.d,
        titleId,
        isSaved: true,
        store: {
          ...store,
          saveProgress: keeping(store.saveProgress),
          noteProgress: keeping(store.noteProgress),
        },
        picture: {
          savedSec: driver.position,
          durationSec: () => durationSec,
          isPlaying: () => driver.state().controls.playing,
          isPaused: driver.isPaused,
          subscribe: driver.subscribe,
          pause: driver.pause,
        },
      });
      const services = { api, timers, pending, live, held, kidsStop: () => null };
      const session = createPlaybackSession(
        {
          createStreamSession: (...args) => createServerSession(services, ...args),
          createLocalSession: (...args) => createDeviceSession(services, ...args),
          startLate: (wanted, onStarted) =>
            startLateSession({
              ...wanted,
              timers,
              availability: {
                featureState: () => AVAILABLE,
                beforeAction: () => AVAILABLE,
                subscribe: () => () => {},
              },
              start: () => api.startPlayback(titleId),
              stopLate: (id) => void endSession(id),
              onStarted,
            }),
        },
        state.d,
        () => host.stopped("elsewhere"),
        () => sessionOptions,
      );
      driver.subscribe(() => {
        if (host.paused(driver.isPaused())) session.beatNow();
      });
      void driver.open();
      function want(isWanted: boolean) {
        const controls = playWanted(driver.state().controls, isWanted);
        driver.step({ state: controls, effect: { kind: isWanted ? "play" : "pause" }, consumed: true });
      }
      return {
        session,
        next: state.d.next?.episodeId,
        hasEnded: () => driver.state().hasEnded,
        pause: () => want(false),
        goOn() {
          if (isPlaced) nextSec = undefined;
          isPlaced = false;
          want(true);
        },
        runOn() {
          const { playing, position } = fake.state;
          if (!playing) return;
          if (position !== nextSec) beganSec = position;
          nextSec = position + 1;
          fake.emitEngineTime(nextSec);
          if (nextSec >= durationSec) fake.emitEnded();
          const sec = driver.position();
          if (fake.state.position !== nextSec || sec === undefined) return;
          if (!isPlaced) options.onWentOn({ itemId: titleId, sec: beganSec }, openedAt);
          isPlaced = true;
          openedAt = undefined;
          options.onWatched({ itemId: titleId, sec });
        },
        jump(to: number) {
          isPlaced = true;
          driver.accepted();
          const controls = seekControls(driver.state().controls, to, timers.now());
          driver.step({ state: controls, effect: { kind: "seek", to }, consumed: true });
        },
        close() {
          session.dispose();
          void driver.close();
        },
      };
    }

    let shown = host.state();
    function render() {
      if (host.state() === shown) return;
      shown = host.state();
      screen?.close();
      screen = shown.status === "vod" ? play(shown) : undefined;
    }
    host.subscribe(render);
    void host.open();
    return { host, screen: () => screen };
  }

  let film: ReturnType<typeof openFilm> | undefined;

  function leave() {
    film?.host.close();
    film?.screen()?.close();
    film = undefined;
  }

  return {
    recover: store.recover,
    hasUnsentPlace: store.hasUnsentPlace,
    isOpen: () => film !== undefined,
    open(titleId: string, startSec?: number) {
      film = openFilm(titleId, startSec);
    },
    /** A second passes on the screen. */
    runOn() {
      film?.screen()?.runOn();
      if (film?.screen()?.hasEnded() || film?.host.state().status === "over") leave();
    },
    jump: (to: number) => film?.screen()?.jump(to),
    /** On to the next episode, if there is one. */
    next() {
      const next = film?.screen()?.next;
      if (!next) return;
      leave();
      film = openFilm(next);
    },
    pause: () => film?.screen()?.pause(),
    /** The viewer presses Play, or the button of the notice that has taken the picture's place. */
    goOn() {
      if (film?.screen()) film.screen()?.goOn();
      else film?.host.restart();
    },
    leave,
    toBackground() {
      film?.screen()?.session.appState("background");
      film?.host.seen(false);
    },
    toForeground() {
      void store.recover();
      film?.host.seen(true);
    },
  };
}

export type FilmApplication = ReturnType<typeof createFilmApplication>;
