/*
 * Plays films, channels and matches, presses the media keys of a television's remote or the
 * buttons of a headset, and checks how the player answers. The service is signed in before each
 * test. A test opens a link, waits until the player plays or loads, acts, lets some seconds pass,
 * and then reads the player's state, its seeks or its distance behind live. Tables of devices,
 * buttons and things to watch generate the tests.
 */
import "vyx-common/brand/pandovira";
import { ids } from "../../content/ids";
import { programmeOnFor } from "../programme-on";
import type { ServiceControls } from "../service";
import { CHANNEL } from "./device/expo-video";
import { changeFirstMatch, ON_AIR } from "./first-match";
import { expect, test } from "./scenario";

test.beforeEach(({ service }) => service.signIn());

const PLAYERS = [
  { what: "a film", link: async () => `play/${ids.title("last-dhow")}` },
  { what: "a channel", link: async () => `live/${ids.channel("sahil")}` },
  {
    what: "a match",
    // Links are functions because this one has to change a match in the service first, and the
    // service is there only inside a test.
    link: async (service: ServiceControls) => `watch/${await changeFirstMatch(service, ON_AIR)}`,
  },
];

for (const { what, link } of PLAYERS) {
  test(`the remote pauses and resumes ${what}, and its other media keys do nothing`, async ({
    start,
    service,
  }) => {
    const tv = await start({ device: "tv", link: `pandovira://${await link(service)}` });
    const player = await tv.player();
    await tv.until("it plays", () => player.state.isPlaying);
    await tv.wait(30_000);

    const playing: boolean[] = [];
    // Starting from a film that plays, playPause gives paused and then playing, pause gives
    // paused, play gives playing, and so on. A key that acted twice would undo its own toggle and
    // break the alternation.
    for (const key of ["playPause", "playPause", "pause", "play", "playPause", "play"] as const) {
      await tv.press(key);
      await tv.wait(3000);
      playing.push(player.state.isPlaying);
    }
    expect(playing).toEqual([false, true, false, true, false, true]);

    // Counted after the six keys, so that only seeks caused by stop, previous and next can fail
    // the test.
    const sought = player.seeks.length;
    await tv.press("stop", "previous", "next");
    await tv.wait(3000);
    expect([player.state.isPlaying, player.seeks.length]).toEqual([true, sought]);
  });
}

const WATCHED = [
  { what: "a film", link: `play/${ids.title("last-dhow")}` },
  { what: "a channel", link: `live/${ids.channel("sahil")}?startOver=true` },
  {
    what: "a channel without dates",
    link: `live/${ids.channel("sahil")}?startOver=true`,
    channel: { ...CHANNEL, hasDates: false },
  },
];

for (const device of ["tv", "phone"] as const) {
  for (const { what, link, channel = CHANNEL } of WATCHED) {
    test(`a headset's Stop pauses ${what}, and no other button loses the place, on a ${device}`, async ({
      start,
      service,
    }) => {
      // With a programme that began an hour ago, startOver=true opens the channel far behind live,
      // so a jump to live would be a change of about 3600 s.
      await programmeOnFor(3600, ids.channel("sahil"), service);
      const app = await start({
        device,
        link: `pandovira://${link}`,
        prepare: ({ device: { media } }) => media.set("/live-", channel),
      });
      const player = await app.player();
      await app.until("it plays", () => player.state.isPlaying);
      await app.wait(120_000);
      // This sum stays constant during undisturbed play. A channel's distance to live doesn't
      // change, but a film's end comes nearer: after 120 s of play, behindSec is 120 smaller and
      // the clock's part 120 larger.
      const lagSec = () => player.behindSec + (what === "a film" ? app.device.clock.sinceStart() / 1000 : 0);
      const startLagSec = lagSec();
      // Twenty seconds leave room for the waits, such as the 5 s for which Stop holds the player
      // and the lag grows.
      const expectInPlace = () => expect(Math.abs(lagSec() - startLagSec), `${lagSec()} s`).toBeLessThan(20);

      for (const button of ["previous", "next"] as const) {
        player[button]();
        await app.wait(5000);
        expect(player.state.isPlaying, button).toBe(true);
        expectInPlace();
      }
      player.stop();
      await app.wait(5000);
      expect(player.state.isPlaying).toBe(false);
      if (device === "tv") await app.press("playPause");
      else await app.tap("player-play-pause");
      await app.wait(5000);
      expect(player.state.isPlaying).toBe(true);
      expectInPlace();
    });
  }
}

for (const device of ["tv", "phone"] as const) {
  for (const button of ["previous", "stop"] as const) {
    test(`a channel opens live, though a headset's ${button} is pressed meanwhile, on a ${device}`, async ({
      start,
    }) => {
      const app = await start({ device, link: `pandovira://live/${ids.channel("sahil")}` });
      const player = await app.player();
      await app.until("it loads", () => player.state.status === "loading");
      // The button has to arrive before playback begins; once the channel plays, it would be the
      // case tested above.
      player[button]();
      await app.until("it plays", () => player.state.isPlaying);
      await app.wait(5000);
      expect(player.behindSec).toBeLessThan(20);
    });
  }
}

for (const device of ["tv", "phone"] as const) {
  test(`a channel without dates that a voice command leads back returns to what is on, on a ${device}`, async ({
    start,
  }) => {
    const app = await start({
      device,
      link: `pandovira://live/${ids.channel("sahil")}`,
      prepare: ({ device: { media } }) => media.set("/live-", { ...CHANNEL, hasDates: false }),
    });
    const player = await app.player();
    await app.until("it plays", () => player.state.isPlaying);
    await app.wait(30_000);
    // The player is moved directly, as no control of the application is involved. The 600 s are
    // far more than the 20 s allowed at the end, so the channel must really come back.
    player.seekBy(-600);
    await app.wait(5000);
    if (!app.isShown("player-go-live")) await app.tap("player-surface");
    await app.tap("player-go-live");
    await app.wait(5000);
    expect(player.behindSec).toBeLessThan(20);
  });
}
