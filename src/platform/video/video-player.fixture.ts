import type { VideoPlayer, VideoPlayerEvents, VideoPlayerStatus, VideoTrack } from "./video-player-port";

/** A video player for tests: nothing happens until the test says so. */
export function createFakeVideoPlayer() {
  const listeners = new Map<keyof VideoPlayerEvents, Set<(event?: unknown) => void>>();
  const calls: string[] = [];
  const state = {
    status: "idle" as VideoPlayerStatus,
    playing: false,
    duration: 100,
    refuses: false,
    audio: [] as VideoTrack[],
    text: [] as VideoTrack[],
  };

  function emit(name: keyof VideoPlayerEvents, event?: unknown) {
    for (const listener of [...(listeners.get(name) ?? [])]) listener(event);
  }

  const player: VideoPlayer = {
    currentTime: 0,
    get duration() {
      return state.duration;
    },
    get playing() {
      return state.playing;
    },
    get status() {
      return state.status;
    },
    muted: false,
    volume: 1,
    playbackRate: 1,
    timeUpdateEventInterval: 0,
    audioTrack: null,
    subtitleTrack: null,
    get availableAudioTracks() {
      return state.audio;
    },
    get availableSubtitleTracks() {
      return state.text;
    },
    async replaceAsync({ uri }) {
      calls.push(`load ${uri}`);
      if (uri.includes("broken")) throw new Error("broken");
      player.currentTime = 0;
      state.status = "readyToPlay";
    },
    async play() {
      calls.push("play");
      if (state.refuses) throw new DOMException("refused", "NotAllowedError");
    },
    pause() {
      calls.push("pause");
      if (state.playing) setPlaying(false);
    },
    release: () => void calls.push("release"),
    addListener(name, listener) {
      const named = listeners.get(name) ?? new Set();
      listeners.set(name, named.add(listener as (event?: unknown) => void));
      return { remove: () => void named.delete(listener as (event?: unknown) => void) };
    },
  };

  function setPlaying(isPlaying: boolean) {
    state.playing = isPlaying;
    emit("playingChange", { isPlaying });
  }

  return {
    player,
    state,
    calls,
    emit,
    setPlaying,
    setStatus(status: VideoPlayerStatus) {
      state.status = status;
      emit("statusChange", { status });
    },
    reach(currentTime: number) {
      player.currentTime = currentTime;
      emit("timeUpdate", { currentTime });
    },
    /** How many listeners are left. */
    listening: () => [...listeners.values()].reduce((sum, named) => sum + named.size, 0),
  };
}
