import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { createListeners } from "vyx-common/models/ports";
import {
  controlsBusy,
  type RemoteAction,
  remoteStep,
  selectStep,
  type TransportId,
  timerHost,
  transportIds,
  validFocus,
} from "vyx-common/tv";
import { ssaiSkip } from "../ads/ad-rules";
import { csaiBreakOn, tvBreakKey } from "../chrome/chrome-rules";
import { createTitleTracks, type TitleTracksOptions } from "../tracks/title-tracks";
import { createOverlay } from "./overlay";
import { createSeekBar } from "./seek-bar";
import { createTvEngineDriver } from "./tv-engine-driver";
import type { PlayerExit, TvEngineDriverOptions } from "./tv-engine-driver-options";

const LEAVE: PlayerExit = { kind: "leave" };

export interface TvPlayerControllerOptions
  extends Omit<TvEngineDriverOptions, "onTracks" | "onStopped" | "onPlayAfterEnd"> {
  loadTracks: TitleTracksOptions["load"];
  saveTracks: TitleTracksOptions["save"];
}

/** State and controls of the TV player. */
export function createTvPlayerController(options: TvPlayerControllerOptions) {
  const { timers, descriptor, adRules } = options;
  let transport = transportIds(descriptor.next !== undefined);
  const changes = createListeners();
  const host = timerHost(timers);
  const overlay = createOverlay(host, overlayChanged);
  const bar = createSeekBar(host, changes.emit);
  const playback = createTvEngineDriver({
    ...options,
    onTracks: () => tracks.apply(),
    onStopped: overlay.show,
    // All that is left to play is what the viewer looks for.
    onPlayAfterEnd: pressScrubber,
  });
  const tracks = createTitleTracks({
    tracks: descriptor.tracks,
    engine: () => (playback.state().controls.phase === "loading" ? undefined : playback.engine()),
    load: options.loadTracks,
    save: options.saveTracks,
    onChange: changes.emit,
  });
  let isOnScrubber = false;
  let lastTransport: string = "playPause";
  let isClientAdOn = false;

  const controls = () => playback.state().controls;
  /** Controls as last shown: while they are hidden, changes needn't re-render them. */
  let seen = controls();

  function look() {
    if (overlay.state().visible) seen = controls();
    changes.emit();
  }

  function overlayChanged() {
    if (!overlay.state().visible) leaveScrubber();
    look();
  }

  function leaveScrubber() {
    isOnScrubber = false;
    bar.blur();
  }

  function playbackChanged() {
    const { client } = playback.state();
    const { phase, playing } = controls();
    overlay.hold(phase !== "ready" || !playing || controlsBusy(controls()));
    const wasClientAdOn = isClientAdOn;
    isClientAdOn = csaiBreakOn(client);
    if (isClientAdOn && !wasClientAdOn) overlay.hide();
    look();
  }
  playback.subscribe(playbackChanged);

  function canSkipAd(): boolean {
    const { client, serverAd } = playback.state();
    return serverAd ? ssaiSkip(serverAd, adRules) : csaiBreakOn(client) && client.canSkip;
  }

  /** True when the key is used up. */
  function key(action: RemoteAction): boolean {
    // A viewer who leaves at once may do so because the position was wrong.
    if (action !== "back") playback.accepted();
    const isLoading = controls().phase === "loading";
    if (isClientAdOn && tvBreakKey(action) === "taken") return true;
    if (isClientAdOn || (isLoading && action === "back")) {
      return playback.step(remoteStep(controls(), "back", timers.now()));
    }
    if (action === "playPause" && playback.state().hasEnded) {
      playback.resume();
      return true;
    }
    if (isOnScrubber && overlay.state().visible && bar.key(action, controls())) return true;
    const left = overlay.key(action, canSkipAd());
    return left === null || playback.step(remoteStep(controls(), left, timers.now()));
  }

  function pressScrubber() {
    const step = bar.select(controls());
    if (step) playback.step(step);
  }

  /** Where playback leads once it is over. Nobody is led away who looks for a place to go back to. */
  function exit(): PlayerExit | null {
    const { hasEnded, exit } = playback.state();
    return hasEnded && bar.state().preview === null ? LEAVE : exit;
  }

  return {
    playback,
    exit,
    /** As the viewer sees them, or saw them last. */
    controls: () => seen,
    seekBar: bar.state,
    transport: () => transport,
    menu: tracks.menu,
    subscribe: changes.add,
    canSkipAd,
    isOverlayVisible: () => overlay.state().visible && !isClientAdOn,
    key,
    pick: tracks.pick,
    press: (id: TransportId) => void playback.step(selectStep(controls(), id, timers.now())),
    pressScrubber,
    /** A control of the overlay has taken focus. */
    focused(control: string) {
      isOnScrubber = control === "scrubber";
      if (transport.some((id) => id === control)) lastTransport = control;
      overlay.focused(control);
    },
    /** The control that had focus when the overlay was last seen. */
    focusToRestore(): string {
      const { focus } = overlay.state();
      return focus === "scrubber" ? focus : validFocus(tracks.menu(), focus, transport);
    },
    /** Where focus goes when it enters the transport row: from the scrubber it returns to where it came from. */
    transportEntry: () => (isOnScrubber ? lastTransport : "playPause"),
    leaveScrubber,
    /** Something lies over the picture that is to go before the player does. */
    holdsScreen: () => overlay.state().visible && !isClientAdOn && !exit() && controls().phase === "ready",
    /** Takes away what lies over the picture, the newest first. */
    dismiss() {
      if (bar.state().preview === null) overlay.hide();
      else bar.blur();
    },
    /** The service may say only after the start what there is to choose from, and what follows. */
    update({ next, tracks: named }: Pick<PlaybackDescriptor, "next" | "tracks">) {
      transport = transportIds(next !== undefined);
      tracks.update(named);
      changes.emit();
    },
    open() {
      void playback.open();
      void tracks.open();
    },
    close() {
      overlay.dispose();
      bar.dispose();
      void playback.close();
    },
  };
}

export type TvPlayerController = ReturnType<typeof createTvPlayerController>;
