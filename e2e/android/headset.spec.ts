/*
 * Pauses, resumes, stops and seeks the device's players directly, then checks that the screens,
 * sessions and heartbeats follow. A test sets up the service, starts the application with a link,
 * takes a player and acts on it. The service's record of requests shows what the application has
 * sent. Tests that read heartbeats or session ends clear that record just before the resume they
 * are about, so older requests can't satisfy them. The large loop runs for a television and a
 * phone, the last two tests for a phone.
 */
import "vyx-common/brand/pandovira";
import { ids } from "../../content/ids";
import type { Beacon } from "../../service/ads/beacon-log";
import type { ServiceControls } from "../service";
import type { AndroidApplication } from "./application";
import { signInChild } from "./bedtime";
import { changeFirstMatch, ON_AIR, REPLAY } from "./first-match";
import { expect, test } from "./scenario";

// A headset's buttons act on Android's player itself, past the application.

const FILM = `pandovira://play/${ids.title("last-dhow")}`;
const EPISODE = `pandovira://play/${ids.episode("pearl-ledger", 1, 1)}`;
const MINUTE_MS = 60_000;

/**
 * Makes streams matched by .m3u8 last 60 seconds. It is handed to start as prepare, because
 * afterwards the link may already have loaded one.
 */
const withShortTitles = ({ device: { media } }: AndroidApplication) =>
  media.set(".m3u8", { durationSec: 60 });

/**
 * Plays past position 60, pauses the player itself and lets five seconds go by. It returns that
 * same player, so a later resume acts on the one that was paused even if the application has made
 * another since.
 */
async function pausedAfterMinute(application: AndroidApplication) {
  const player = await application.player();
  await application.until("a minute is over", () => player.state.positionSec > 60, 2 * MINUTE_MS);
  player.pause();
  await application.wait(5000);
  return player;
}

async function sleep({ device, wait }: AndroidApplication) {
  device.emit("appStateDidChange", { app_state: "background" });
  await wait(MINUTE_MS);
}

async function wake({ device, wait }: AndroidApplication) {
  device.emit("appStateDidChange", { app_state: "active" });
  await wait(2000);
}

/**
 * Searches the players that aren't released, since the application may have replaced the one a
 * test holds.
 */
const isPlaying = ({ device }: AndroidApplication) =>
  device.players.some((player) => !player.isReleased && player.state.isPlaying);

/** Of each heartbeat, the position that it brought. */
const sentSec = async (service: ServiceControls) =>
  (await service.requests())
    .filter(({ path }) => path.endsWith("/heartbeat"))
    .map(({ body }) => (body as { positionSec?: number } | undefined)?.positionSec);

for (const device of ["tv", "phone"] as const) {
  test(`a child's film that a headset resumes keeps its place and ends at bedtime, on a ${device}`, async ({
    start,
    service,
  }) => {
    await signInChild(service, 20);
    const app = await start({ device, link: `pandovira://play/${ids.title("shamal")}` });
    const paused = await pausedAfterMinute(app);
    await sleep(app);
    await wake(app);
    await service.forgetRequests();
    paused.resume();
    await app.wait(10 * MINUTE_MS);
    const { positionSec } = (await app.player()).state;
    // The pause came just after position 60, and ten minutes add 600 seconds, so the film should
    // stand near 660; begun again from zero, it couldn't pass 600. If no heartbeat was sent,
    // Number(undefined) is NaN and the next comparison fails.
    expect(positionSec).toBeGreaterThan(600);
    expect(Number((await sentSec(service)).at(-1))).toBeGreaterThan(positionSec - 30);

    // From here on session requests fail with 503, so bedtime has to end the film without their
    // help.
    await service.answer({ path: "/v1/playback/sessions/*", status: 503 });
    await app.wait(10 * MINUTE_MS);
    await app.expectShown(device === "tv" ? "tv-player-kids" : "player-kids-stop");
  });

  test(`a stream that breaks after a headset has resumed it is made good, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    const app = await start({ device, link: FILM });
    const player = await pausedAfterMinute(app);
    player.resume();
    await app.wait(5000);
    player.cutOff();
    player.seekBy(15);
    if (device === "phone") await app.tap({ label: /^Try again$/ });
    // Both halves are needed: the broken player is released, and isPlaying skips released ones, so
    // whatever plays must be a different player.
    await app.until("another stream plays", () => player.isReleased && isPlaying(app));
    app.expectWarning("player.native.error");
  });

  test(`a headset resumes a film whose stream broke in the pause with a session, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    const app = await start({ device, link: FILM });
    const player = await pausedAfterMinute(app);
    player.cutOff();
    player.seekBy(15);
    await app.wait(2000);
    await service.forgetRequests();
    player.resume();
    await app.wait(10 * MINUTE_MS);
    expect(isPlaying(app)).toBe(true);
    expect(Number((await sentSec(service)).at(-1))).toBeGreaterThan(300);
    app.expectWarning("player.native.error");
  });

  test(`a film that a headset resumes in the background waits for its viewer, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    const app = await start({ device, link: FILM });
    const paused = await pausedAfterMinute(app);
    await sleep(app);
    paused.resume();
    await app.wait(2000);
    // A resume in the background must not leave the film playing, yet it isn't lost: waking the
    // application starts the film with no second resume.
    expect(isPlaying(app)).toBe(false);
    await wake(app);
    expect(isPlaying(app)).toBe(true);
  });

  test(`a film goes where a voice command sends it, on a ${device}`, async ({ start, service }) => {
    await service.signIn();
    const app = await start({ device, link: FILM });
    const player = await app.player();
    await app.until("it plays", () => player.state.isPlaying);
    await app.wait(5000);
    // From about 5 seconds this leads to about 605, and a minute later to about 665. The player is
    // asked for anew after the return, as it may be another one.
    player.seekBy(600);
    await app.wait(MINUTE_MS);
    expect(player.state.positionSec).toBeGreaterThan(600);
    await app.leaveAndReturn();
    await app.wait(5000);
    expect((await app.player()).state.positionSec).toBeGreaterThan(600);
  });

  test(`a film follows an ad that a headset paused and resumed, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    await service.change({ ads: { mode: "csai" } });
    const app = await start({ device, link: FILM });
    const { players } = app.device;
    // The content player is first in the list and the ad player second. Until the second exists,
    // the comparison with true is false and the wait goes on.
    await app.until("an ad plays", () => players[1]?.state.isPlaying === true);
    const [content, ads] = players;
    ads?.pause();
    await app.wait(5000);
    ads?.resume();
    await app.wait(MINUTE_MS);
    expect(content?.state.isPlaying).toBe(true);
  });

  for (const what of ["film", "match"] as const) {
    test(`an ad before a ${what} that a headset paused goes on once the viewer wants it to, on a ${device}`, async ({
      start,
      service,
    }) => {
      await service.signIn();
      await service.change({ ads: { mode: "csai" } });
      const link = what === "film" ? FILM : `pandovira://watch/${await changeFirstMatch(service, REPLAY)}`;
      const app = await start({ device, link });
      const { players } = app.device;
      await app.until("an ad plays", () => players[1]?.state.isPlaying === true);
      const ads = players[1];
      // Holds functions, not calls, so that each press happens in the loop below, after a fresh
      // pause: two keys on a television, one button on a phone.
      const presses =
        device === "tv"
          ? (["playPause", "select"] as const).map((key) => () => app.press(key))
          : [() => app.tap("player-ad-resume")];
      for (const press of presses) {
        ads?.pause();
        await app.wait(15_000);
        expect(ads?.state.isPlaying).toBe(false);
        await press();
        expect(ads?.state.isPlaying).toBe(true);
      }
      await app.expectGone("player-ad-resume");
    });

    test(`an ad before a ${what} is skipped that a headset paused, on a ${device}`, async ({
      start,
      service,
    }) => {
      await service.signIn();
      await service.change({ ads: { mode: "csai" } });
      const link = what === "film" ? FILM : `pandovira://watch/${await changeFirstMatch(service, REPLAY)}`;
      const app = await start({ device, link });
      await app.expectShown("player-ad-skip");
      const [content, ads] = app.device.players;
      ads?.pause();
      await app.wait(5000);
      if (device === "tv" && what === "film") await app.press("select");
      else await app.tap("player-ad-skip");
      await app.wait(2000);
      // Two loads mean that the skip made the same ad player load again and play; the content
      // player follows after that.
      expect([ads?.loads.length, ads?.state.isPlaying]).toEqual([2, true]);
      await app.until("the film follows", () => content?.state.isPlaying === true);
      const beacons: Beacon[] = await (await fetch(`${service.apiUrl}/control/beacons`)).json();
      expect(beacons.map(({ event }) => event)).toContain("skip");
      expect(beacons.map(({ event }) => event)).not.toContain("error");
    });
  }

  test(`a match that a headset paused stays so until it is resumed, on a ${device}`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    const matchId = await changeFirstMatch(service, ON_AIR);
    const app = await start({ device, link: `pandovira://watch/${matchId}` });
    const player = await app.player();
    await app.until("the match plays", () => player.state.isPlaying);
    player.pause();
    await app.wait(5000);
    await sleep(app);
    await wake(app);
    expect(isPlaying(app)).toBe(false);
    await service.forgetRequests();
    player.resume();
    await app.wait(MINUTE_MS);
    expect(isPlaying(app)).toBe(true);
    expect((await sentSec(service)).length).toBeGreaterThan(2);
  });

  for (const [what, isStopped] of [
    ["a headset plays a match again that is over", false],
    ["a match plays again that a headset has stopped at its end", true],
  ] as const) {
    test(`${what}, on a ${device}`, async ({ start, service }) => {
      await service.signIn();
      const matchId = await changeFirstMatch(service, REPLAY);
      const app = await start({
        device,
        link: `pandovira://watch/${matchId}`,
        prepare: withShortTitles,
      });
      const player = await app.player();
      // Two minutes outlast the title's 60 seconds, so the match is over here in both cases.
      await app.wait(2 * MINUTE_MS);
      expect(player.state.isPlaying).toBe(false);
      if (isStopped) {
        player.stop();
        await app.wait(2000);
        await app.tap({ label: /^Play$/ });
      } else player.resume();
      // Half a minute is shorter than the title, so a replay from its start is still running when
      // it is checked.
      await app.wait(MINUTE_MS / 2);
      expect(player.state.isPlaying).toBe(true);
    });
  }
}

test("a headset answers that somebody still watches, and the next episode follows", async ({
  start,
  service,
}) => {
  await service.signIn();
  const phone = await start({ device: "phone", link: EPISODE, prepare: withShortTitles });
  // Four episodes of 60 seconds take about four minutes, within the limit of five. The first is
  // the link's, so the question comes up at the fourth.
  await phone.until(
    "three episodes have followed",
    () => phone.isShown("player-still-watching"),
    5 * MINUTE_MS,
  );
  await phone.wait(5000);
  const fourth = await phone.player();
  await service.forgetRequests();
  fourth.resume();
  await phone.wait(MINUTE_MS / 2);
  const fifth = await phone.player();
  // Loads are compared by value, so one player kept for both episodes would equal itself and fail
  // here.
  expect(fifth.loads).not.toEqual(fourth.loads);
  expect(fifth.state.isPlaying).toBe(true);
  const ends = (await service.requests()).filter(({ method }) => method === "DELETE");
  // Exactly one session has ended since the resume, beyond second 50 of 60: the fourth episode is
  // closed once, near its end.
  expect(ends.map(({ query }) => Number(query.positionSec) > 50)).toEqual([true]);
});

test("an episode that a headset has stopped at its end goes back to where the viewer wants it", async ({
  start,
  service,
}) => {
  await service.signIn();
  const phone = await start({ device: "phone", link: EPISODE, prepare: withShortTitles });
  await phone.until("the next episode is offered", () => phone.isShown("next-cancel"), 2 * MINUTE_MS);
  await phone.tap("next-cancel");
  const player = await phone.player();
  player.stop();
  await phone.wait(2000);
  if (!phone.isShown("player-back10")) await phone.tap("player-surface");
  await phone.tap("player-back10");
  await phone.wait(5000);
  expect(player.state.isPlaying).toBe(true);
  // Ten seconds back from the end at 60 is 50, and about five seconds of playing lead to 55.
  // Starting over would give about 5.
  expect(player.state.positionSec).toBeGreaterThan(50);
});
