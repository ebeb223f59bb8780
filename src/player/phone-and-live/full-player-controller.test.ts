/*
 * Drives the full player controller with a fake engine and fake timers, and checks what the engine
 * is made to do, what the view shows and what the callbacks are told. The play helper builds and
 * opens a controller, waits until its opening has run through, and returns it with the fake's
 * state and emitters. A test then moves two clocks separately: runTo reports a place of the
 * stream, timers.advance lets time pass for countdowns, hiding controls and the live edge. The
 * callback mocks and the prepare hook are shared by the whole module and reset before each test,
 * so prepare has to be set after that reset and before play is called.
 */
import "vyx-common/brand/pandovira";
import { beforeEach, describe, expect, it, vi } from "vitest";
import {
  createFakePlayerEngine,
  createFakeTimers,
  type FakePlayerEngine,
} from "vyx-common/models/memory-ports";
import {
  type LiveDescriptor,
  NO_ADS,
  type PlaybackDescriptor,
  type ServerAdBreak,
} from "vyx-common/models/playback";
import type { StartPlace } from "../start/create-title-places";
import {
  createFullPlayerController,
  type FullPlayerController,
  type FullPlayerControllerOptions,
} from "./full-player-controller";
import type { PlayingMedia } from "./playing-media";

/**
 * The descriptor and the fake engine both use this length, so they agree on where a film ends. The
 * engine reports it for channels too, which one of the channel starts below depends on.
 */
const FILM_SEC = 3600;

/**
 * Without an explicit start, the film begins at the resumeSec of the changes, as a stored place. A
 * start that is passed in leaves vod.resumeSec as it is, so a test can make the two disagree.
 */
const film = (changes: Partial<PlaybackDescriptor> = {}, start?: StartPlace): PlayingMedia => ({
  titleId: "film",
  start: start ?? { sec: changes.resumeSec ?? 0, stored: true },
  vod: {
    sessionId: "s1",
    titleId: "film",
    title: "Film",
    durationSec: FILM_SEC,
    resumeSec: 0,
    streamUrl: "film.m3u8",
    heartbeatSec: 30,
    ads: NO_ADS,
    ...changes,
  },
});

const next = { episodeId: "e2", number: 2, name: "Second" };

/**
 * The programme on air began 600 seconds before the channel is joined. The stream's clock is 0 at
 * joining, so the programme starts at -600 on it.
 */
const channel: LiveDescriptor = {
  sessionId: "s1",
  channelId: "news",
  name: "News",
  number: 1,
  hlsUrl: "news.m3u8",
  mode: "live",
  live: true,
  startOverAllowed: true,
  liveEdgeOffsetSec: 600,
  heartbeatSec: 30,
  ads: NO_ADS,
};

/**
 * The same offsets, but not on air: the end of this stream is the end of a programme, not a break
 * in the transmission.
 */
const past: LiveDescriptor = { ...channel, mode: "catch-up" };

const heard = {
  onPosition: vi.fn<(sec: number) => void>(),
  onFailure: vi.fn<() => void>(),
  onNext: vi.fn<FullPlayerControllerOptions["onNext"]>(),
  onDeclined: vi.fn<(isDeclined: boolean) => void>(),
  beatNow: vi.fn<() => void>(),
};

// The mocks in heard outlive a test. Without the reset, toHaveBeenCalledOnce and the empty call
// lists would also count the calls of earlier tests.
beforeEach(() => vi.resetAllMocks());

/**
 * Uses the real setTimeout, not the fake timers: its callback runs after the promise steps already
 * queued, so the awaits for load and play inside open are through by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

async function play(media: PlayingMedia, changes: Partial<FullPlayerControllerOptions> = {}) {
  const timers = createFakeTimers(1_000_000);
  // A placeholder until the controller asks for its engine; the factory below then replaces it
  // with a fake that is wired to the controller's callbacks.
  let fake = createFakePlayerEngine();
  const player = createFullPlayerController({
    ...heard,
    media,
    chain: 0,
    timers,
    times: {},
    readProgrammes: async () => [],
    rules: { skip: false },
    choice: {
      kind: "standard",
      engine(callbacks) {
        fake = createFakePlayerEngine(callbacks);
        fake.state.duration = FILM_SEC;
        // Runs before the controller gets the engine, so an overridden load, play or seek is in
        // place for the very first call.
        prepare?.(fake);
        return fake.engine;
      },
    },
    autoplay: () => true,
    isDeclined: false,
    onDeclined: heard.onDeclined,
    loadTracks: async () => undefined,
    saveTracks: () => {},
    subtitleSize: "medium",
    saveSubtitleSize: () => {},
    ...changes,
  });
  player.open();
  await settled();
  /** The stream runs on to here. */
  const runTo = (sec: number) => fake.emitEngineTime(sec);
  // The fake is spread after opening, so these members belong to the engine that the controller
  // really uses.
  return { player, timers, runTo, ...fake };
}

/**
 * Set by a test to change the fake before it is handed over. It is cleared before each test so
 * that one test's broken engine doesn't reach the next.
 */
let prepare: ((fake: FakePlayerEngine) => void) | undefined;
beforeEach(() => {
  prepare = undefined;
});

// A stored place is rounded to whole seconds, 125.6 to 126, and counts as finished near the end:
// 3590 of 3600 starts at 0. A place that isn't marked as stored is kept even there, so 3592 stays
// 3592.
it.each([
  { from: "the beginning", at: 0 },
  { from: "a stored place", resumeSec: 125.6, at: 126 },
  { from: "the place that was asked for", start: { sec: 50, stored: true }, resumeSec: 900, at: 50 },
  { from: "the beginning after a stored end", resumeSec: FILM_SEC - 10, at: 0 },
  {
    from: "where the viewer was, also near the end",
    start: { sec: FILM_SEC - 8, stored: false },
    at: FILM_SEC - 8,
  },
])("starts from $from", async ({ start, resumeSec = 0, at }) => {
  const { state, player } = await play(film({ resumeSec }, start));
  expect([state.position, player.view().positionSec]).toEqual([at, at]);
});

// The stream first reports 0.3 although it was asked for 600. Handing that up would put the viewer
// at the beginning, so nothing is told and savedSec stays undefined until 600 is reported.
it("hands up positions only once the start is reached", async () => {
  prepare = ({ engine, state }) => {
    // This stream takes its time to get to a place.
    engine.seek = () => {};
    state.duration = FILM_SEC;
  };
  const { player, runTo } = await play(film({ resumeSec: 600 }));
  runTo(0.3);
  expect([heard.onPosition.mock.calls, player.savedSec()]).toEqual([[], undefined]);
  runTo(600);
  expect([heard.onPosition.mock.lastCall, player.savedSec()]).toEqual([[600], 600]);
});

it("offers to play when the device refuses to begin by itself", async () => {
  prepare = ({ engine }) => {
    // A rejected play only withdraws the wish to play. Opening still completes, which is why the
    // view is loaded and neither busy nor failed.
    engine.play = vi.fn().mockRejectedValueOnce(new Error("refused")).mockResolvedValue(undefined);
  };
  const { player, engine } = await play(film());
  expect(player.view()).toMatchObject({ isLoaded: true, isBusy: false, showsPause: false });
  player.togglePlay();
  // Can be checked without waiting, because resuming calls engine.play before its first await.
  expect(engine.play).toHaveBeenCalledTimes(2);
  expect(heard.onFailure).not.toHaveBeenCalled();
});

it("reports a broken stream once", async () => {
  prepare = (fake) => {
    fake.engine.load = async () => {
      // The failure arrives twice, as an error event and as a rejected load. Only the first one
      // ends the stream; the second finds it ended and isn't passed on.
      fake.emitError("PLAYBACK");
      throw new Error("broken");
    };
  };
  await play(film());
  expect(heard.onFailure).toHaveBeenCalledOnce();
});

it.each([
  ["back where the picture was", 101],
  ["at its target once it was there", 900],
])("leaves the viewer of a stream that broke during a seek %s", async (_, sec) => {
  const { player, runTo, engine, emitError } = await play(film());
  runTo(100);
  // The engine never gets anywhere by itself, so the seek stays open until runTo reports its
  // target. At 101 the saved place is still held at 900; the failure settles the seek first and so
  // falls back to 101.
  engine.seek = () => {};
  player.seekTo(900);
  runTo(sec);
  emitError("PLAYBACK");
  expect([heard.onPosition.mock.lastCall, player.savedSec()]).toEqual([[sec], sec]);
  expect(heard.onFailure).toHaveBeenCalledOnce();
});

it("shows a pause and tells the service at once", async () => {
  const { player, runTo, state } = await play(film());
  runTo(10);
  player.togglePlay();
  expect([state.playing, player.view().showsPause, heard.beatNow.mock.calls.length]).toEqual([
    false,
    false,
    1,
  ]);
});

// The break lies at 600 to 630 on the stream's clock, so places of the film after it are 30
// seconds later there: 1200 in the film is 1230 in the stream. The seek therefore stops at 600
// first.
it("plays a break that must be seen before it goes on to where the viewer wants", async () => {
  const adBreak: ServerAdBreak = {
    id: "mid",
    startSec: 600,
    durationSec: 30,
    adCount: 1,
    skippable: false,
    slate: false,
  };
  const ads = { ...NO_ADS, mode: "ssai" as const, breaks: [adBreak] };
  const { player, runTo, state, engine } = await play(film({ ads }));
  runTo(100);
  player.seekTo(1200);
  expect([state.position, player.view().ad]).toEqual([600, expect.objectContaining({ breakId: "mid" })]);
  runTo(629);
  // From here a seek moves the position without reporting a time, so each step of the navigation
  // waits for the next runTo.
  const seek = vi.spyOn(engine, "seek").mockImplementation((sec) => {
    state.position = sec;
  });
  expect(player.savedSec()).toBe(1200);
  // During the break the new target just replaces the old one. The engine must not be moved, or
  // the break would be cut short.
  player.seekTo(900);
  expect(seek).not.toHaveBeenCalled();
  runTo(629.5);
  expect([player.savedSec(), heard.onPosition.mock.lastCall?.[0]]).toEqual([900, 900]);
  // The break is over, and the stream goes to 900 + 30 = 930 while the viewer sees 900.
  runTo(630);
  expect([state.position, player.view().positionSec, player.savedSec()]).toEqual([930, 900, 900]);
  // Playing into the break a second time jumps over it, from 601 to its end at 630, because it has
  // been seen.
  player.seekTo(590);
  runTo(591);
  runTo(601);
  expect(state.position).toBe(630);
});

it("keeps Skip intro until its seek is accepted", async () => {
  const { player, runTo, engine, state } = await play(film({ markers: { introStart: 5, introEnd: 65 } }));
  runTo(10);
  // The stream is on its way for a while.
  engine.seek = (sec) => {
    state.position = sec;
  };
  // Leaves a seek under way, and no other is accepted meanwhile. The skip is refused, so the
  // position stays at 20 and the button must remain for another try.
  player.seekTo(20);
  expect(player.view().isBusy).toBe(true);
  player.skipIntro();
  expect([player.canSkipIntro(), state.position]).toEqual([true, 20]);
  runTo(21.5);
  player.skipIntro();
  expect([player.canSkipIntro(), state.position]).toEqual([false, 65]);
});

it("goes back to the start, paused, when a stream ends before it began", async () => {
  const { player, emitEnded, state } = await play(film({ resumeSec: 600 }));
  // Drops what opening has reported, so that the check below covers just the end of the stream.
  heard.onPosition.mockClear();
  emitEnded();
  expect([state.position, state.playWhenReady, player.view().positionSec]).toEqual([0, false, 0]);
  expect([player.isOver(), heard.onPosition.mock.calls]).toEqual([false, []]);
  // The jump to 0 isn't the viewer's doing. It must not pass for their place, so there is none to
  // save until playback has begun again.
  expect(player.savedSec()).toBeUndefined();
});

it("is over after a film, unless its viewer looks for something", async () => {
  const { player, runTo, emitEnded, timers } = await play(film());
  // Longer than the 4000 ms after which unused controls hide, so that they don't influence what
  // happens at the end.
  timers.advance(5000);
  player.chrome.open("chapters");
  runTo(FILM_SEC);
  emitEnded();
  expect(player.isOver()).toBe(false);
  player.chrome.closeSheet();
  expect(player.isOver()).toBe(true);
});

it.each([
  { what: "a film", media: film() },
  { what: "an episode", media: film({ next }) },
  { what: "an episode in its credits", media: film({ next, markers: { creditsStart: 3500 } }) },
])("lets who holds the time line at the end of $what go on from where they let go", async ({ media }) => {
  const { player, runTo, emitEnded, timers, state } = await play(media);
  timers.advance(5000);
  runTo(FILM_SEC - 1);
  player.chrome.drag(true);
  runTo(FILM_SEC);
  emitEnded();
  timers.advance(60_000);
  expect(player.showsControls()).toBe(true);
  // For a moment the title is over and nobody holds the time line. The seek that follows at once
  // has to undo the end before it leads on to the next episode.
  player.chrome.drag(false);
  player.seekTo(900);
  runTo(902);
  timers.advance(60_000);
  // Playback had ended, so the seek also has to start it again; otherwise the picture would stand
  // still at 900.
  expect([state.playing, player.savedSec(), player.showsNextCard()]).toEqual([true, 902, false]);
  expect([player.isOver(), heard.onNext.mock.calls]).toEqual([false, []]);
});

it("counts down over the credits, and starts the next episode once", async () => {
  const { player, runTo, timers, emitEnded } = await play(film({ next, markers: { creditsStart: 3500 } }));
  const card = () => player.next()?.state().card;
  timers.advance(5000);
  runTo(3501);
  expect([card(), player.showsTopBar()]).toEqual([{ phase: "counting", left: 8 }, false]);
  // Going back before the credits drops the countdown. When they are reached again it begins anew
  // with the full 8 seconds, hence 7999 ms without a call and one more for it.
  player.seekTo(100);
  expect(card()).toEqual({ phase: "off" });
  runTo(102);
  runTo(3501);
  timers.advance(7999);
  expect(heard.onNext).not.toHaveBeenCalled();
  timers.advance(1);
  // The countdown has already moved on, so the end of the stream must not do so a second time. The
  // chain grows from 0 to 1 with an episode that started by itself.
  emitEnded();
  expect(heard.onNext).toHaveBeenCalledExactlyOnceWith({ titleId: "e2", chain: 1 });
});

it("counts on only while playback is wanted, and shows the controls meanwhile", async () => {
  const { player, runTo, timers, engine } = await play(film({ next, markers: { creditsStart: 3500 } }));
  runTo(3501);
  // Uses up 3 of the 8 seconds. The 60 seconds of the pause don't count, so 5 are left afterwards:
  // 4999 ms and one more.
  timers.advance(3000);
  player.togglePlay();
  timers.advance(60_000);
  expect([player.showsNextCard(), player.showsControls()]).toEqual([false, true]);
  // The stream stands still for a moment, but the viewer wants it to play.
  player.togglePlay();
  // Stops the engine without the viewer's wish having changed. The countdown follows the wish, so
  // it goes on.
  engine.pause();
  expect([player.showsNextCard(), player.showsControls()]).toEqual([true, false]);
  timers.advance(4999);
  expect(heard.onNext).not.toHaveBeenCalled();
  timers.advance(1);
  expect(heard.onNext).toHaveBeenCalledOnce();
});

it.each([
  { who: "has no autoplay", autoplay: false },
  { who: "turned the next episode down", autoplay: true },
])("leaves the controls to a viewer who $who", async ({ autoplay }) => {
  const { player, runTo, timers } = await play(film({ next, markers: { creditsStart: 3500 } }), {
    autoplay: () => autoplay,
  });
  timers.advance(5000);
  runTo(3501);
  player.next()?.cancel();
  expect([player.showsNextCard(), player.showsControls()]).toEqual([true, false]);
  player.chrome.toggle();
  // A card that merely waits shares the screen with the controls and stays through a pause, unlike
  // one that is counting.
  expect([player.showsNextCard(), player.showsControls()]).toEqual([true, true]);
  player.togglePlay();
  expect([player.showsNextCard(), player.showsControls()]).toEqual([true, true]);
});

// Without a start of the credits, the card appears when the stream ends. A chain of 3 makes it ask
// first instead of counting down.
it.each([
  { who: "a viewer who wants the next one", phase: "counting", moves: 1 },
  { who: "a viewer without autoplay", autoplay: false, phase: "waiting", moves: 0 },
  { who: "somebody who may be asleep", chain: 3, phase: "still-watching", moves: 0 },
])("lets the card decide at the end of an episode without credits for $who", async (row) => {
  const { autoplay = true, chain = 0, phase, moves } = row;
  const { player, runTo, timers, emitEnded } = await play(film({ next }), {
    autoplay: () => autoplay,
    chain,
  });
  timers.advance(5000);
  runTo(FILM_SEC);
  emitEnded();
  expect(player.next()?.state().card.phase).toBe(phase);
  timers.advance(60_000);
  // No time is reported for a minute after the end, and this must not be taken for a stalled
  // stream.
  expect([heard.onNext.mock.calls.length, heard.onFailure.mock.calls.length]).toEqual([moves, 0]);
});

it("plays an episode again from its beginning once it is over", async () => {
  const { player, runTo, timers, state, emitEnded } = await play(film({ next }), { autoplay: () => false });
  timers.advance(5000);
  runTo(FILM_SEC);
  const onPause = vi.fn();
  // Listens to every change from the end on, since a pause shown for a moment between the end and
  // the new start would be gone by the final check.
  player.subscribe(() => player.view().isPaused && onPause());
  emitEnded();
  player.togglePlay();
  expect([state.position, state.playing, player.next()?.state().card.phase]).toEqual([0, true, "off"]);
  expect(onPause).not.toHaveBeenCalled();
});

// The player pauses by itself here, so the view must not be busy, and the minute of silence must
// not become a failure. Play on a headset answers the question just as the button does.
it.each([
  { how: "say so", goOn: (player: FullPlayerController) => player.continueWatching() },
  { how: "press Play on a headset", goOn: (player: FullPlayerController) => player.resume() },
])("pauses while it asks whether somebody still watches, and goes on when they $how", async ({ goOn }) => {
  const markers = { creditsStart: 3500 };
  const { player, runTo, timers, state } = await play(film({ next, markers }), { chain: 3 });
  runTo(3501);
  expect([player.next()?.state().card.phase, state.playing, player.view().isBusy]).toEqual([
    "still-watching",
    false,
    false,
  ]);
  timers.advance(60_000);
  expect([state.playing, heard.onFailure.mock.calls.length]).toEqual([false, 0]);
  goOn(player);
  expect([player.next()?.state().card.phase, state.playing]).toEqual(["counting", true]);
});

it.each([
  { autoplay: true, after: "goes on after them", moves: 1 },
  { autoplay: false, after: "offers the next episode after them", moves: 0 },
])("leaves the credits to who wants to see them, and $after", async ({ autoplay, moves }) => {
  const { player, runTo, emitEnded, timers } = await play(film({ next, markers: { creditsStart: 3500 } }), {
    autoplay: () => autoplay,
  });
  timers.advance(5000);
  runTo(3501);
  // Puts the card away for as long as the credits run. The end then decides: with autoplay the
  // next episode starts at once, without it the card comes back.
  player.next()?.watchCredits();
  player.chrome.toggle();
  expect([player.next()?.state().card.phase, player.showsTopBar()]).toEqual(["waiting", true]);
  timers.advance(60_000);
  expect([heard.onNext.mock.calls.length, player.showsNextCard()]).toEqual([0, false]);
  emitEnded();
  expect([heard.onNext.mock.calls.length, player.showsNextCard()]).toEqual([moves, !autoplay]);
});

// The second argument says whether the viewer takes hold or lets go, so that a sheet and the time
// line can run through the same steps.
it.each<[string, (player: FullPlayerController, isUsed: boolean) => void]>([
  ["in a sheet", ({ chrome }, isUsed) => (isUsed ? chrome.open("tracks") : chrome.closeSheet())],
  ["on the time line", ({ chrome }, isUsed) => chrome.drag(isUsed)],
])("doesn't lead a viewer on who is %s during the credits or at their end", async (_, use) => {
  const { player, runTo, timers, emitEnded } = await play(film({ next, markers: { creditsStart: 3500 } }));
  timers.advance(5000);
  use(player, true);
  runTo(3501);
  timers.advance(60_000);
  emitEnded();
  expect([heard.onNext.mock.calls.length, player.showsNextCard(), player.showsControls()]).toEqual([
    0,
    false,
    true,
  ]);
  // Letting go after the end is what brings the card, and its countdown starts only then, so the
  // minutes before it don't count.
  use(player, false);
  expect(player.showsNextCard()).toBe(true);
  timers.advance(60_000);
  expect(heard.onNext).toHaveBeenCalledOnce();
});

describe("a viewer who turned down the next episode", () => {
  const markers = { creditsStart: 3400 };

  it("keeps that through the ads after the credits began", async () => {
    const lastAds = { id: "b", startSec: 3500, durationSec: 60, adCount: 2, skippable: false, slate: false };
    const ads = { mode: "ssai" as const, breaks: [lastAds], personalised: false };
    const { player, runTo, timers, emitEnded } = await play(film({ next, markers, ads }));
    timers.advance(5000);
    runTo(3401);
    player.next()?.cancel();
    // Inside the break, which runs from 3500 to 3560 on the stream's clock. At 3561 the film is at
    // 3501, still in the credits, so returning from the ads must not count as reaching them anew.
    runTo(3501);
    runTo(3561);
    expect(player.next()?.state().card).toEqual({ phase: "waiting" });
    timers.advance(60_000);
    emitEnded();
    expect(heard.onNext).not.toHaveBeenCalled();
  });

  it("keeps it when the stream is started again at the end of an episode without credits", async () => {
    // Stands for a stream that is loaded again: the place isn't a stored one, so it is kept at the
    // very end, and the earlier refusal is passed in as isDeclined.
    const start = { sec: FILM_SEC, stored: false };
    const { player, runTo, timers, emitEnded } = await play(film({ next }, start), { isDeclined: true });
    runTo(FILM_SEC - 2);
    timers.advance(3000);
    runTo(FILM_SEC);
    emitEnded();
    timers.advance(60_000);
    expect([player.next()?.state().card.phase, heard.onNext.mock.calls]).toEqual(["waiting", []]);
  });

  it("keeps it when the stream is started again, until they go back before the credits", async () => {
    const start = { sec: 3450, stored: false };
    const { player, runTo, timers } = await play(film({ next, markers }, start), { isDeclined: true });
    runTo(3451);
    timers.advance(60_000);
    expect([player.next()?.state().card.phase, heard.onDeclined.mock.calls]).toEqual(["waiting", []]);
    player.seekTo(100);
    // The first report reaches the target of the seek, the next is playback going on from there.
    // Being before 3400 takes the refusal back, and onDeclined hears of it once, with false.
    runTo(100);
    runTo(102);
    runTo(3451);
    expect([player.next()?.state().card.phase, heard.onDeclined.mock.calls]).toEqual(["counting", [[false]]]);
  });
});

it("tells how far a channel is behind, and goes back to what is on", async () => {
  const { player, timers, runTo, state, engine } = await play({ live: channel });
  runTo(0.5);
  expect([player.view().isAtEdge, player.showsBadge()]).toEqual([true, true]);
  player.togglePlay();
  // The stream stands still while the channel runs on, so the viewer falls 45 seconds behind, and
  // going live leads to 45 on the stream's clock.
  timers.advance(45_000);
  expect(player.view()).toMatchObject({ behindSec: 45, isAtEdge: false });
  expect(player.showsBadge()).toBe(false);
  expect(player.goLive()).toBe(true);
  expect([state.position, state.playing, player.view().isAtEdge, player.showsBadge()]).toEqual([
    45,
    true,
    true,
    true,
  ]);
  expect(heard.onPosition).toHaveBeenLastCalledWith(undefined);
  runTo(45.5);
  player.startOver();
  expect(state.position).toBe(-600);
  // The list of programmes is empty, so the time at which this one began is unknown and just the
  // seconds are told.
  expect(heard.onPosition).toHaveBeenLastCalledWith(0, undefined);

  // The stream is on its way for a while.
  engine.seek = (sec) => {
    state.position = sec;
  };
  // This seek stays open, so going live is refused and the position doesn't move.
  player.startOver();
  expect([player.goLive(), state.position]).toEqual([false, -600]);
});

it("keeps the place in a programme that was paused, unless the viewer is soon back at the live edge", async () => {
  const { player, timers, runTo } = await play({ live: channel });
  runTo(20);
  player.togglePlay();
  // Counted from the start of the programme: 20 - (-600) = 620.
  expect(heard.onPosition).toHaveBeenLastCalledWith(620, undefined);
  // The live edge is now at 25 and the viewer at 20. Five seconds still count as live, so resuming
  // gives up the place in the programme. After another 60 the gap is 65, and the place is kept.
  timers.advance(25_000);
  player.togglePlay();
  expect(heard.onPosition).toHaveBeenLastCalledWith(undefined);
  player.togglePlay();
  timers.advance(60_000);
  player.togglePlay();
  runTo(21);
  expect(heard.onPosition).toHaveBeenLastCalledWith(621, undefined);
});

// A start within a programme is added to where that begins: -600 + 90 = -510. The last row claims
// an offset of 7200, but its stream is 3600 long, so the programme begins at -3600 and the viewer
// at -3510.
it.each([
  { what: "a channel at its live edge", live: channel, at: 0 },
  { what: "a programme from its beginning", live: channel, startSec: 0, at: -600 },
  { what: "a programme of the past where its viewer was", live: past, startSec: 90, at: -510 },
  {
    what: "one whose stream ended with it, however long ago",
    live: { ...past, liveEdgeOffsetSec: 2 * FILM_SEC },
    startSec: 90,
    at: 90 - FILM_SEC,
  },
])("starts $what", async ({ live, startSec, at }) => {
  const { state, player } = await play({ live, startSec });
  // savedSec belongs to titles; a channel's place is told through onPosition alone, in seconds of
  // the programme.
  expect([state.position, player.savedSec()]).toEqual([at, undefined]);
  expect(heard.onPosition.mock.lastCall?.[0]).toBe(startSec);
});

it("offers a programme of the past again once it is over, but takes an end of what is on air for a failure", async () => {
  const recorded = await play({ live: past, startSec: 90 });
  recorded.emitEnded();
  expect([recorded.state.position, recorded.player.view()]).toEqual([
    -600,
    expect.objectContaining({ isPlaying: false, isBusy: false, isPaused: true }),
  ]);
  // Has to come before the second player is opened, as both report to the same mocks.
  expect(heard.onFailure).not.toHaveBeenCalled();
  const onAir = await play({ live: channel });
  onAir.emitEnded();
  expect(heard.onFailure).toHaveBeenCalledOnce();
});

it("hides the controls only while the picture moves and nobody uses them", async () => {
  const { player, timers, engine } = await play(film({ chapters: [{ startSec: 0, name: "One" }] }));
  const hidesWithin = (ms: number) => {
    timers.advance(ms);
    return !player.showsControls();
  };
  expect([hidesWithin(3999), hidesWithin(1)]).toEqual([false, true]);
  player.chrome.toggle();
  player.chrome.open("chapters");
  expect(hidesWithin(10_000)).toBe(false);
  player.chrome.closeSheet();
  player.chrome.drag(true);
  expect(hidesWithin(10_000)).toBe(false);
  player.chrome.drag(false);
  player.togglePlay();
  expect(hidesWithin(10_000)).toBe(false);
  // Playback begins without the controls being used. The view follows the engine, so the 4000 ms
  // run again.
  await engine.play();
  expect(hidesWithin(4000)).toBe(true);
});

it("keeps speed, quality and tracks when a stream is loaded again", async () => {
  const tracks = {
    audio: [
      { id: "a1", label: "English", role: "main" as const, language: "en" },
      { id: "a2", label: "English, audio description", role: "dub" as const, language: "en" },
    ],
    text: [],
  };
  const { player, state, setTracks } = await play(film({ tracks }));
  const described = { language: "en", label: "English, audio description" };
  setTracks([described, { language: "en", label: "English" }]);
  player.setSpeed(1.5);
  player.setQuality("hd");
  player.tracks.pick({ kind: "audio", id: "a2" });
  // Puts the engine back to what a freshly loaded stream has, so that the values checked below
  // must have been applied again.
  Object.assign(state, { rate: 1, maxHeight: undefined, selectedAudio: undefined });
  // The same tracks in the opposite order: the choice has to be found by language and label, as
  // its old index would now give the plain English track.
  setTracks([{ language: "en", label: "English" }, described]);
  expect(state).toMatchObject({ rate: 1.5, maxHeight: 1080, selectedAudio: described });
});
