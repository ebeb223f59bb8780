import "vyx-common/brand/pandovira";
import { ids } from "../../content/ids";
import type { ServiceControls } from "../service";
import { changeFirstMatch, ON_AIR } from "./first-match";
import { expect, test } from "./scenario";

test.beforeEach(({ service }) => service.signIn());

const PLAYERS = [
  { what: "a film", link: async () => `play/${ids.title("last-dhow")}` },
  { what: "a channel", link: async () => `live/${ids.channel("sahil")}` },
  {
    what: "a match",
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
    for (const key of ["playPause", "playPause", "pause", "play", "playPause", "play"] as const) {
      await tv.press(key);
      await tv.wait(3000);
      playing.push(player.state.isPlaying);
    }
    expect(playing).toEqual([false, true, false, true, false, true]);

    const sought = player.seeks.length;
    await tv.press("stop", "previous", "next");
    await tv.wait(3000);
    expect([player.state.isPlaying, player.seeks.length]).toEqual([true, sought]);
  });
}
