/*
 * Plays content on one video player and ads on a second, and presents both as a single player.
 * Seeks, content events and ends of ads yield a new schedule, which `follow` puts in place. When
 * its `current` changes, `wait` holds the content and shows an ad or asks for some, and `goOn`
 * returns to the content. `wanted` carries the request to play across these changes, and
 * "playingChange" tells of the whole, not of one of the two players.
 */
import { createListeners, type Timers, type Unsubscribe } from "vyx-common/models/ports";
import { createPlayback, INTERRUPTION_SETTLE_MS } from "../video/video-player-playback";
import type { VideoPlayer, VideoTrack } from "../video/video-player-port";
import { videoSource } from "../video/video-player-source";
import { createAdScreen } from "./native-player-ads";
import { createNativeEvents } from "./native-player-events";
import type { NativeError, NativePlayer, NativeTrack } from "./native-player-port";
import {
  type AdSchedule,
  adOver,
  breakDropped,
  breaksScheduled,
  contentEnded,
  contentMoved,
  contentSought,
  currentAd,
  NO_BREAKS,
  playAsked,
  streamLoaded,
} from "./native-player-schedule";

const TIME_UPDATE_SEC = 0.25;

export interface PlayerPicture {
  content: VideoPlayer;
  /** Made for the first ad. */
  ads?: VideoPlayer;
  /** Content waits behind an ad break. */
  inBreak: boolean;
}

export interface LayeredPlayer extends NativePlayer {
  picture(): PlayerPicture;
  onPicture(listener: () => void): Unsubscribe;
}

const failure = (domain: "content" | "ad", code: string): NativeError => ({ code, domain, nativeCode: code });

/**
 * A track without an id gets one from its language and label, for example "en English". Selection
 * computes it again to find the track, so listing and selecting must both go through here.
 */
const idOf = ({ id, language = "", label = "" }: VideoTrack) => id ?? `${language} ${label}`;
const withId = (track: VideoTrack): NativeTrack => ({ ...track, id: idOf(track) });

/** The player module: a video player for the content, and another for the ads in front of it. */
export function createLayeredPlayer(
  createPlayer: (plays: "content" | "ads") => VideoPlayer,
  timers: Pick<Timers, "after">,
): LayeredPlayer {
  const events = createNativeEvents();
  const pictures = createListeners();
  const content = createPlayer("content");
  let picture: PlayerPicture = { content, inBreak: false };
  let ads: ReturnType<typeof createAdScreen> | undefined;
  let schedule: AdSchedule = NO_BREAKS;
  // Whether playback is asked for, also while an ad stands in for the content. Interruptions and
  // content errors clear it, so the end of a break doesn't start the content again.
  let wanted = false;
  let cancelResumeCheck: Unsubscribe = () => {};

  function draw(change: Partial<PlayerPicture>) {
    picture = { ...picture, ...change };
    pictures.emit();
  }

  function interrupted() {
    wanted = false;
    events.emit("interrupted");
    events.tellPlaying(false);
  }

  const resumed = () => events.emit("resumed");

  const playback = createPlayback(
    content,
    {
      // In a break the content is paused on purpose; its own changes would contradict the
      // "playing" told for the ad.
      onPlayingChange(isPlaying) {
        if (!schedule.current) events.tellPlaying(isPlaying);
      },
      onInterrupted: interrupted,
      onResumed: resumed,
      onError() {
        wanted = false;
        events.emit("error", failure("content", "MEDIA"));
      },
      // A break at the end takes precedence: "ended" is then left to `goOn`, after its ads.
      onEnded() {
        follow(contentEnded(schedule));
        if (!schedule.current) events.emit("ended");
      },
    },
    timers,
  );

  // Reads the schedule at the moment of the call, so an ad's events must be emitted before
  // `nextAd` moves on.
  const adPlace = () => ({
    breakId: schedule.current?.breakId ?? "",
    adIndex: schedule.current?.adIndex ?? 0,
  });

  function openAdScreen() {
    const player = createPlayer("ads");
    // Mute and volume set before the first ad reached only the content player, so the new one
    // takes them over.
    player.muted = content.muted;
    player.volume = content.volume;
    draw({ ads: player });
    const adEvents = {
      onStart: () => events.emit("adStart", adPlace()),
      onProgress: (positionSec: number, durationSec: number) =>
        events.emit("adProgress", { ...adPlace(), positionSec, durationSec }),
      onEnd() {
        events.emit("adEnd", adPlace());
        nextAd();
      },
      onFail(code: string) {
        events.emit("adError", { ...adPlace(), error: failure("ad", code) });
        nextAd();
      },
      onInterrupted: interrupted,
      onResumed: resumed,
    };
    return createAdScreen(player, adEvents, timers);
  }

  function goOn() {
    ads?.hide();
    // The content has played out and this was the break behind it, so nothing is left to resume.
    if (schedule.hasEnded) {
      events.tellPlaying(false);
      events.emit("ended");
      return;
    }
    // Paused during the break: the content stays paused until the next `play`.
    if (!wanted) return;
    playback.play().catch(interrupted);
    // While ads ran, the content counted as playing. Should it have to wait for data now, that must be reported.
    cancelResumeCheck = timers.after(INTERRUPTION_SETTLE_MS, () => events.tellPlaying(content.playing));
  }

  function wait() {
    // A check left from the previous break could otherwise tell "not playing" in the middle of
    // this one.
    cancelResumeCheck();
    playback.pause();
    if (wanted) events.tellPlaying(true);
    const ad = currentAd(schedule);
    // A break without ads only holds the content. It goes on when `scheduleAdBreaks` brings ads
    // for this id, or when a drop or a seek leaves the break.
    if (!ad) {
      events.emit("adBreakDue", { breakId: adPlace().breakId });
      return;
    }
    ads ??= openAdScreen();
    void ads.show(ad);
    // The ad is still loading here; the ad screen remembers the request and starts once the load
    // is through.
    if (wanted) ads.play();
  }

  /** Takes a step in the schedule, and lets the players follow. */
  function follow(next: AdSchedule) {
    const { current } = schedule;
    schedule = next;
    // Compared by identity: the schedule makes a new `current` for another break or ad and
    // otherwise keeps the object. Going from ad 0 to ad 1 thus calls `wait` again, while a mere
    // change of position calls nothing.
    if (next.current === current) return;
    draw({ inBreak: next.current !== null });
    if (next.current) wait();
    else goOn();
  }

  function nextAd() {
    const { current } = schedule;
    const next = adOver(schedule);
    // With two ads, the end of ad 0 leads to ad 1 here, and the end of ad 1 leaves `next.current`
    // null and goes on below. Outside a break, or at one without ads, the schedule is unchanged
    // and nothing happens.
    if (!current || next.current) {
      follow(next);
      return;
    }
    // A listener may seek elsewhere before the content shows again.
    schedule = { ...next, current };
    events.emit("adBreakEnd", { breakId: current.breakId });
    // A listener that dropped the break has already sent the content on; a second `goOn` is
    // avoided.
    if (schedule.current === current) follow({ ...schedule, current: null });
  }

  content.timeUpdateEventInterval = TIME_UPDATE_SEC;
  // An endless stream reports infinity, which the port expresses as a negative number.
  const duration = () => (content.duration === Number.POSITIVE_INFINITY ? -1 : content.duration);
  const subscriptions = [
    content.addListener("timeUpdate", ({ currentTime }) => {
      // Late updates of the held content must not move the position past the break.
      if (schedule.current) return;
      const next = contentMoved(schedule, currentTime);
      // Told before `follow`, so the time of a break comes ahead of its "adBreakDue".
      events.emit("time", { currentTime: next.positionSec, duration: duration() });
      // A listener to "time" may have sought into a break; `next` is older than that and would
      // undo it.
      if (!schedule.current) follow(next);
    }),
    content.addListener("availableAudioTracksChange", () => events.emit("tracks")),
    content.addListener("availableSubtitleTracksChange", () => events.emit("tracks")),
  ];
  const players = () => (picture.ads ? [content, picture.ads] : [content]);

  return {
    get currentTime() {
      return content.currentTime;
    },
    get duration() {
      return duration();
    },
    load({ uri, live }) {
      schedule = streamLoaded(schedule);
      return playback.load(videoSource(uri), live);
    },
    async play() {
      // Set before `follow`, because `wait` reads it to decide whether the ad starts.
      wanted = true;
      const { current } = schedule;
      follow(playAsked(schedule));
      // Only here can the promise reject for the caller, as when a browser refuses playback.
      if (!schedule.current) return playback.play();
      // This very call entered the break at the start, and `wait` has already started it. What
      // remains below is an ad that was paused.
      if (schedule.current !== current) return;
      events.tellPlaying(true);
      ads?.play();
    },
    pause() {
      wanted = false;
      if (!schedule.current) {
        playback.pause();
        return;
      }
      ads?.pause();
      events.tellPlaying(false);
    },
    setMuted(muted) {
      for (const player of players()) player.muted = muted;
    },
    setVolume(volume) {
      for (const player of players()) player.volume = volume;
    },
    seek(sec) {
      // Moved before the schedule, since `follow` may resume the content at once. During an ad the
      // break stays, and the content later goes on from the new place.
      content.currentTime = sec;
      follow(contentSought(schedule, sec));
    },
    audioTracks: () => content.availableAudioTracks.map(withId),
    textTracks: () => content.availableSubtitleTracks.map(withId),
    selectAudioTrack(id) {
      content.audioTrack = content.availableAudioTracks.find((track) => idOf(track) === id) ?? null;
    },
    selectTextTrack(id) {
      // Null matches no track and so turns subtitles off, as does an unknown id.
      content.subtitleTrack = content.availableSubtitleTracks.find((track) => idOf(track) === id) ?? null;
    },
    setRate(rate) {
      content.playbackRate = rate;
    },
    setMaxHeight: (pixels) => content.setMaxHeight?.(pixels),
    scheduleAdBreaks: (breaks) => follow(breaksScheduled(schedule, breaks)),
    dropAdBreak: (id) => follow(breakDropped(schedule, id)),
    skipAd: nextAd,
    destroy() {
      // The pending check would otherwise read the content player after its end.
      cancelResumeCheck();
      for (const subscription of subscriptions) subscription.remove();
      playback.destroy();
      ads?.destroy();
    },
    addListener: events.addListener,
    picture: () => picture,
    onPicture: pictures.add,
  };
}
