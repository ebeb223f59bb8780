/*
 * Ends or rebuilds the application and checks what outlives it: the language, the place in a film
 * and the configuration. A restart is a second start that gets the first application as "after"
 * and so takes over what its device kept.
 */
import { ids } from "../../content/ids";
import { expect, test } from "./scenario";

test.beforeEach(({ service }) => service.signIn());

test("another language needs one restart", async ({ start }) => {
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.focus("tv.TvHome.navItem.0");
  await tv.press("select");
  await tv.focus("tv.TvAccount.locale.0");
  await tv.focus("tv.TvAccount.locale.1");
  await tv.press("select");
  // The application only asks for a reload here; the test carries it out with the next start.
  await tv.until("the application restarts", () => tv.device.asked.reloads.length > 0);

  const restarted = await start({ device: "tv", after: tv });
  await restarted.expectFocus("tv.TvHome.heroPlay");
  await restarted.expectShown({ label: /^\p{Script=Arabic}+$/u });
  // The restarted application must ask for no further reload, or it would restart again and again.
  expect([tv.device.asked.reloads.length, restarted.device.asked.reloads.length]).toEqual([1, 0]);
});

test("a film goes on where it was when the application ended", async ({ start }) => {
  const link = `pandovira://play/${ids.title("last-dhow")}`;
  const tv = await start({ device: "tv", link });
  const { state } = await tv.player();
  await tv.until("three minutes are over", () => state.positionSec > 180, 200_000);

  const restarted = await start({ device: "tv", link, after: tv });
  const player = await restarted.player();
  await restarted.until("the film plays", () => player.state.isPlaying);
  // The place may be up to ten seconds older than the 180 s reached.
  expect(player.state.positionSec).toBeGreaterThan(170);
});

test("an activity that Android makes anew without a connection keeps the last configuration", async ({
  start,
  service,
}) => {
  await service.change({ config: { toggles: { downloads: true } } });
  const phone = await start({ device: "phone" });
  await phone.expectShown("tab-downloads");
  // Offline before the activity is made anew, so that the tab can't come back through a fresh
  // answer of the service.
  phone.device.network.isOffline = true;
  phone.device.recreateActivity();
  await phone.wait(1000);
  await phone.expectShown("tab-downloads");
});
