import { createPrerollCap } from "vyx-common/models/ads";
import type { ContentRelease } from "vyx-common/models/content";
import { createLocalFirstStore } from "vyx-common/models/local-first";
import { createFakePlayerEngine } from "vyx-common/models/memory-ports";
import { renewalAllowed, startPlayback } from "vyx-common/models/playback";
import type { StoragePort, Timers } from "vyx-common/models/ports";
import type { ApiClient } from "vyx-common/models/service";
import { seekControls } from "vyx-common/tv";
import { createPendingProgress } from "../session/create-pending-progress";
import { startLateSession } from "../session/late-session";
import { createLiveSessions } from "../session/live-sessions";
import { createPlaybackSession } from "../session/playback-session";
import {
  createDeviceSession,
  createServerSession,
  type StreamSessionOptions,
} from "../session/stream-session";
import { createHeldStreams, noAnswer } from "../start/create-held-streams";
import { createTitlePlaces } from "../start/create-title-places";
import { createStreamHost, type FullPlayerState } from "../stream/stream-host";
import { createTvEngineDriver } from "./tv-engine-driver";

const AVAILABLE = { state: "available" } as const;

export interface FilmApplicationOptions {
  titleId: string;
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
  /** Playback goes on from here, where the viewer didn't ask for it. */
  onWentOn(sec: number): void;
  onWatched(sec: number): void;
  /** The device keeps where the viewer is. */
  onKept(): void;
}

/** All of the application that knows of places in a film, on one device. There is no picture: it runs when told to. */
export function createFilmApplication(options: FilmApplicationOptions) {
  const { titleId, durationSec, release, storage, timers, random, api } = options;
  const item = { kind: "title", titleId } as const;
  const store = createLocalFirstStore({
    storage,
    api,
    timers,
    random,
    maxItems: 200,
    newKey: () => `${random()}`,
  });
  void store.setOwner(options.profileId);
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

  async function start() {
    await store.loaded();
    const resumeSec = (id: string) => store.progress(id)?.positionSec;
    const result = await startPlayback({
      item,
      api,
      timers,
      release,
      session: { signedIn: true },
      resumeSec,
    });
    if (!result.ok || result.start.kind !== "title") throw new Error("The release has no such film");
    return result.start.descriptor;
  }

  function openFilm(startSec?: number) {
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
    let screen: ReturnType<typeof play> | undefined;
    let isFirst = true;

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
        onBroken: host.broke,
        onFailure: host.failed,
      });
      const sessionOptions: StreamSessionOptions = {
        position: driver.position,
        titleId,
        local: {
          itemId: titleId,
          position() {
            if (driver.position() !== undefined) options.onKept();
            return driver.position();
          },
          duration: () => durationSec,
          store,
        },
        wanted: {
          item,
          picture: { isPlaying: () => driver.state().controls.playing, subscribe: driver.subscribe },
          onRefused() {},
        },
        onBeatAccepted: host.beatAccepted,
        onBackground: () => host.stopped("background"),
      };
      const services = { api, timers, pending, live, held, isBedtime: () => false };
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
      void driver.open();
      return {
        session,
        runOn() {
          const { playing, position } = fake.state;
          if (!playing) return;
          if (position !== nextSec) beganSec = position;
          nextSec = position + 1;
          fake.emitEngineTime(nextSec);
          const sec = driver.position();
          if (fake.state.position !== nextSec || sec === undefined) return;
          if (!isPlaced) options.onWentOn(beganSec);
          isPlaced = true;
          options.onWatched(sec);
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
  return {
    recover: store.recover,
    isOpen: () => film !== undefined,
    open(startSec?: number) {
      film = openFilm(startSec);
    },
    /** A second passes on the screen. */
    runOn: () => film?.screen()?.runOn(),
    jump: (to: number) => film?.screen()?.jump(to),
    leave() {
      film?.host.close();
      film?.screen()?.close();
      film = undefined;
    },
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
