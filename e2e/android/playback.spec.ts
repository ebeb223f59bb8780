/*
 * Plays films, channels, matches and ads on a television and a phone, and checks that playback
 * goes on, recovers or ends as it should. A test first changes what the service or the media
 * answer, then starts the application, usually waits in playedTo until the position has passed a
 * given second, and then sends keys, taps or faults. The state, seeks and loads taken from a
 * player are read again after later steps, so they have to be its own changing objects and not
 * copies. Ads play in a second player beside that of the film.
 */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import "vyx-common/brand/pandovira";
import { ids } from "../../content/ids";
import { createTestDevice } from "../../service/testing/device";
import { programmeOnFor } from "../programme-on";
import type { AndroidApplication } from "./application";
import { signInChild } from "./bedtime";
import { changeFirstMatch, REPLAY } from "./first-match";
import { expect, test } from "./scenario";

const FILM = `pandovira://play/${ids.title("last-dhow")}`;

test.beforeEach(({ service }) => service.signIn());

async function playedTo(sec: number, application: AndroidApplication) {
  const player = await application.player();
  // The limit is twice the playing time plus ten seconds: 100 s may take up to 210 s, and 0 s
  // still has 10 s to begin.
  await application.until(`${sec} s are over`, () => player.state.positionSec > sec, 2000 * sec + 10_000);
  return player;
}

test("the remote's media keys act once, and again while they are held", async ({ start }) => {
  const tv = await start({ device: "tv", link: FILM });
  const { state, seeks } = await playedTo(100, tv);

  const playing: boolean[] = [];
  // Each press must toggle once. A press handled twice would leave the film playing, and the first
  // entry would be true.
  for (let press = 0; press < 4; press += 1) {
    await tv.press("playPause");
    await tv.wait(1000);
    playing.push(state.isPlaying);
  }
  expect(playing).toEqual([false, true, false, true]);

  for (const key of ["fastForward", "rewind"] as const) {
    const before = seeks.length;
    await tv.press(key);
    await tv.wait(2000);
    expect(seeks.length - before, key).toBe(1);
  }
  // A single press adds one seek, so at least three in 3 s show that holding the key repeats it.
  const before = seeks.length;
  await tv.hold("fastForward", 3000);
  expect(seeks.length - before).toBeGreaterThan(2);
});

for (const device of ["tv", "phone"] as const) {
  test(`a seek that the connection cut short is made good, on a ${device}`, async ({ start }) => {
    const app = await start({ device, link: FILM });
    const broken = await playedTo(100, app);
    // The stream breaks before the seek is asked for, so the seek goes to a player that can't
    // carry it out.
    broken.cutOff();
    if (device === "tv") await app.press("rewind");
    else {
      await app.tap("player-surface");
      await app.tap("player-back10");
      await app.tap({ label: /^Try again$/ });
    }
    await app.until("another stream plays", () => app.device.players.at(-1)?.state.isPlaying === true);
    // The new player must have the same seeks as the one that was cut off; without the lost seek,
    // its list would be shorter.
    expect((await app.player()).seeks).toEqual(broken.seeks);
    // The start fixture accepts no warnings left in a device's report, so a test that provokes one
    // has to account for it.
    app.expectWarning("player.native.error");
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`ads that run longer than they say give way to the film, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.change({ ads: { mode: "csai" } });
    // The ad's media last 979 s while the wait below ends after 60 s, so the film can't start
    // merely because the ad has finished.
    const prepare = (app: AndroidApplication) => void app.device.media.set("/ads/", { durationSec: 979 });
    const app = await start({ device, link: FILM, prepare });
    await app.expectShown("player-ad");
    await app.until("the film plays", () => app.device.players[0]?.state.isPlaying === true, 60_000);
    await app.expectGone("player-ad");
  });
}

// The last column is the number of players expected. When only the reports go astray, the ad still
// gets its own player beside the film's; when the ads themselves do, the film's is the only one.
for (const [what, path, players] of [
  ["reports", "/ads/beacons/*", 2],
  ["ads", "/ads/*", 1],
] as const) {
  test(`an ad server's responses without end aren't kept, to requests for ${what}`, async ({
    start,
    service,
  }) => {
    const connections = { opened: 0, closed: 0 };
    // Sends 100,000 spaces every 5 ms and never ends the response, so a connection closes only
    // when the client drops it. The timer must be cleared then, or it would go on writing to a
    // closed response.
    const endless = createServer((_, response) => {
      connections.opened += 1;
      const sending = setInterval(() => response.write(" ".repeat(100_000)), 5);
      response.on("close", () => {
        clearInterval(sending);
        connections.closed += 1;
      });
    });
    // Port 0 lets the system choose a free port, which is known only once the server listens.
    await new Promise<void>((resolve) => endless.listen(0, resolve));
    const { port } = endless.address() as AddressInfo;
    await service.change({ ads: { mode: "csai" } });
    // The service redirects the matching requests to the endless server, so the application
    // follows its usual addresses and still gets there.
    await service.answer({ path, status: 302, headers: { location: `http://localhost:${port}` } });
    const tv = await start({ device: "tv", link: FILM });
    await tv.until("the film plays", () => tv.device.players[0]?.state.isPlaying === true, 60_000);
    expect(tv.device.players).toHaveLength(players);
    // Without this, the next check would also pass with 0 opened and 0 closed.
    expect(connections.opened).toBeGreaterThan(0);
    // Polled, because the server learns that a connection has closed only some time after the
    // client has let go.
    await expect.poll(() => connections.closed).toBe(connections.opened);
    endless.close();
  });
}

test("an ad that stands still is given up", async ({ start, service }) => {
  await service.change({ ads: { mode: "csai" } });
  const tv = await start({ device: "tv", link: FILM });
  const { players } = tv.device;
  await tv.until("an ad plays", () => players.length === 2 && players[1]?.state.isPlaying === true);
  const [content, ads] = players;
  ads?.stall();
  await tv.wait(30_000);
  // Either way out is accepted: the ad's player loads something else, so that it has more than one
  // load, or the film plays.
  expect((ads?.loads.length ?? 0) > 1 || content?.state.isPlaying).toBe(true);
  tv.expectWarning("STALLED");
});

test("a channel keeps its place while its window moves on", async ({ start, service }) => {
  // Start over leads to the programme's beginning, whose distance from live grows with time: 3600
  // s at first, and 3600 + 1800 = 5400 s after half an hour of watching.
  const [BEGAN_SEC, WATCHED_SEC] = [3600, 1800];
  const channelId = ids.channel("sahil");
  await programmeOnFor(BEGAN_SEC, channelId, service);
  const tv = await start({ device: "tv", link: `pandovira://live/${channelId}?startOver=true` });
  const player = await tv.player();
  await tv.until("the channel plays", () => player.state.isPlaying);
  const expectBehind = (sec: number) =>
    expect(Math.abs(player.behindSec - sec), `${player.behindSec} s`).toBeLessThan(10);
  expectBehind(BEGAN_SEC);

  // The first select is needed only while the controls are hidden; sent when they are shown, it
  // would activate whatever has focus. The 10 s let the seek settle before the place is measured.
  const choose = async (control: string) => {
    if (!tv.isShown(control)) await tv.press("select");
    await tv.focus(control);
    await tv.press("select");
    await tv.wait(10_000);
  };
  await choose("player-go-live");
  expectBehind(0);

  await tv.wait(WATCHED_SEC * 1000);
  await tv.press("select");
  await tv.expectShown("player-start-over");
  // After half an hour at the live edge, the channel must still count as live, without having
  // drifted behind.
  expect(tv.isShown("player-behind-live")).toBe(false);

  await choose("player-start-over");
  expectBehind(BEGAN_SEC + WATCHED_SEC);
  await choose("player-go-live");
  expectBehind(0);
});

test("a channel goes on whose dates have a gap", async ({ start }) => {
  const tv = await start({ device: "tv", link: `pandovira://live/${ids.channel("sahil")}` });
  const player = await playedTo(0, tv);
  await tv.wait(5000);
  // The stream's dates jump by 600 s. The channel must neither stop nor seek to make up for it,
  // hence the empty list.
  player.skipDates(600);
  await tv.wait(5000);
  expect([player.state.isPlaying, player.seeks]).toEqual([true, []]);
});

for (const device of ["tv", "phone"] as const) {
  test(`a channel that is paused for longer than its window goes on in it, on a ${device}`, async ({
    start,
    service,
  }) => {
    // The pause is five times as long as the window, so the place where the viewer paused has left
    // the stream by the time playback resumes.
    const [BEGAN_SEC, PAUSED_SEC, WINDOW_SEC] = [3600, 600, 120];
    const channelId = ids.channel("sahil");
    const rule = await programmeOnFor(BEGAN_SEC, channelId, service);
    const app = await start({
      device,
      link: `pandovira://live/${channelId}`,
      prepare: ({ device: { media } }) => media.set("/live-", { durationSec: WINDOW_SEC, liveSec: 102 }),
    });
    await app.until("the channel plays", () => app.device.players[0]?.state.isPlaying === true);

    // The remote's key works without visible controls, while on a phone the button has to be
    // brought up first.
    async function pressPlayPause() {
      if (device === "tv") {
        await app.press("playPause");
        return;
      }
      if (!app.isShown("player-play-pause")) await app.tap("player-surface");
      await app.tap("player-play-pause");
    }
    async function expectGoesOn() {
      await pressPlayPause();
      // A whole window passes before the check, so a player that resumes only to fall out of the
      // window is found. Between 90 and 120 s behind means that it went on near the window's old
      // end and didn't jump to live.
      await app.wait(WINDOW_SEC * 1000);
      const { state, behindSec } = await app.player();
      expect(state.isPlaying).toBe(true);
      expect(behindSec).toBeGreaterThan(90);
      expect(behindSec).toBeLessThan(WINDOW_SEC);
    }

    await pressPlayPause();
    await app.wait(PAUSED_SEC * 1000);
    await expectGoesOn();

    await pressPlayPause();
    app.device.emit("appStateDidChange", { app_state: "background" });
    await app.wait(PAUSED_SEC * 1000);
    // How long the programme has been on at this point: 3600 s at the start, two pauses of 600 s
    // and the 120 s watched between them, 4920 s in all. The earlier rule is repeated with only
    // this value changed, so that the service agrees with the time that has passed when the
    // application returns.
    const liveEdgeOffsetSec = BEGAN_SEC + 2 * PAUSED_SEC + WINDOW_SEC;
    await service.answer({ ...rule, body: { ...rule.body, liveEdgeOffsetSec } });
    app.device.emit("appStateDidChange", { app_state: "active" });
    await expectGoesOn();
  });

  test(`a match replay offers its commentary, on a ${device}`, async ({ start, service }) => {
    const matchId = await changeFirstMatch(service, REPLAY);
    const app = await start({ device, link: `pandovira://watch/${matchId}` });
    const { state } = await playedTo(1, app);
    expect(state.audioTrack?.language).toBe("en");
    await app.tap({ label: /^Arabic commentary$/ });
    expect(state.audioTrack?.language).toBe("ar");
  });
}

for (const device of ["tv", "phone"] as const) {
  for (const what of ["film", "match"] as const) {
    test(`another language of a ${what} plays at once, on a ${device}`, async ({ start, service }) => {
      const link =
        what === "film" ? `play/${ids.title("shamal")}` : `watch/${await changeFirstMatch(service, REPLAY)}`;
      const app = await start({ device, link: `pandovira://${link}` });
      const { state, loads } = await playedTo(60, app);
      // Remembered rather than written down, so that the test holds for a film and a match
      // whatever language they begin in.
      const first = state.audioTrack?.language;
      if (what === "match") await app.tap({ label: /^Arabic commentary$/ });
      else {
        if (device === "tv") await app.press("down");
        else for (const control of ["player-surface", "player-tracks"]) await app.tap(control);
        await app.tap({ label: /dubbed/i });
      }
      // Checked before any wait, since the change has to be immediate. The single load after 10 s
      // shows that the stream was kept and not opened again.
      expect(state.audioTrack?.language).not.toBe(first);
      await app.wait(10_000);
      expect([state.isPlaying, loads.length]).toEqual([true, 1]);
    });
  }
}

test("subtitles are told from captions in the same language by their name", async ({ start }) => {
  const tv = await start({ device: "tv", link: FILM });
  const { state } = await playedTo(1, tv);
  await tv.press("down");
  await tv.focus({ label: /^English/ });
  await tv.press("select");
  // The id is compared because both tracks have the same language, which couldn't tell which of
  // them was chosen.
  expect(state.subtitleTrack?.id).toBe("en");
});

test("a faster film keeps its pitch", async ({ start }) => {
  const phone = await start({ device: "phone", link: FILM });
  const { state } = await playedTo(1, phone);
  expect(state.preservesPitch).toBe(true);
});

for (const device of ["tv", "phone"] as const) {
  test(`a child's film ends at bedtime without the service too, on a ${device}`, async ({
    start,
    service,
  }) => {
    await signInChild(service, 10);
    // Set before the application starts, so it gets no help from these requests and has to keep
    // the time itself.
    await service.answer({ path: "/v1/playback/*", status: 503 });
    const film = `pandovira://play/${ids.title("shamal")}`;
    const stopped = device === "tv" ? "tv-player-kids" : "player-kids-stop";

    const app = await start({ device, link: film });
    const player = await playedTo(10, app);
    // Bedtime is ten minutes off. With the 10 s already played, the film must still run after 8
    // min 10 s and be over after 10 min 10 s.
    await app.wait(8 * 60_000);
    expect(player.state.isPlaying).toBe(true);
    await app.wait(2 * 60_000);
    await app.expectShown(stopped);
    expect(app.textOf(await app.view(stopped))).toContain("It's bedtime");

    if (device === "tv") await app.press("back");
    else await app.tap("player-close");
    await app.expectGone(stopped);
    // Opening the same film again must lead back to the bedtime screen, so closing it is no way
    // round the limit.
    await app.follow(film);
    await app.expectShown(stopped);
  });
}

for (const device of ["tv", "phone"] as const) {
  test(`a film ends with its viewer, whose profile another device deletes, on a ${device}`, async ({
    start,
    service,
  }) => {
    const app = await start({ device });
    if (device === "tv") {
      await app.expectFocus("tv.TvHome.heroPlay");
      await app.press("select");
    } else await app.tap("modern-hero-play");
    await playedTo(10, app);

    // A second client of the same service, with a device id of its own. It changes to another
    // profile before it deletes the one that is watching on the first device.
    const other = createTestDevice(service.apiUrl, { deviceId: "other" });
    await other.signIn(null);
    await other.setActiveProfile("prf_omar", "1234");
    await other.deleteProfile("prf_layla");
    await app.leaveAndReturn();
    await app.expectShown(device === "tv" ? "tv-profiles" : "whos-watching");
    await app.press("back");
    expect(app.device.asked.exits).toBe(1);
    // The film's player must be released together with its viewer, not just hidden behind the
    // choice of profiles.
    expect(app.device.players.filter(({ isReleased }) => !isReleased)).toEqual([]);
  });
}

test("a phone's controls wait for a viewer who hears them read out, and Back closes a sheet before the film", async ({
  start,
}) => {
  const phone = await start({ device: "phone", link: FILM });
  const { seeks } = await playedTo(10, phone);
  await phone.expectGone("player-tracks");
  // The controls have just gone by themselves. With touch exploration on they must still be there
  // a minute after the tap, because player-tracks is tapped without bringing them up again.
  phone.device.emit("touchExplorationDidChange", true);
  await phone.tap("player-surface");
  await phone.wait(60_000);
  await phone.tap("player-tracks");
  await phone.expectShown("tracks-sheet");
  await phone.press("back");
  await phone.expectGone("tracks-sheet");

  // The scrubber can be reached only if the one Back above closed the sheet and left the film
  // open.
  await phone.focus("player-scrubber");
  const before = seeks.length;
  await phone.press("right");
  expect(seeks.length - before).toBe(1);
});
