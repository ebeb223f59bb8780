import { strings, type TextKey } from "vyx-common/brand";
import { ids } from "../../content/ids";
import { createTestDevice } from "../../service/testing/device";
import { guideTime } from "../guide-time";
import type { ServiceControls } from "../service";
import { changeFirstMatch, ON_AIR } from "./first-match";
import { test } from "./scenario";

const STOPPED = [
  { status: 503, notice: "unavailable-playbackStart", action: "unavailable.retry" },
  { status: 400, notice: "player-error", action: "common.retry" },
  { status: 404, notice: "player-unavailable", action: "nav.back" },
  { status: 403, body: { error: { code: "KIDS_BEDTIME" } }, notice: "player-kids-stop", action: "nav.back" },
] as const;

/** Sets reminders of programmes that follow each other, on another device of the viewer. */
async function setReminders({ apiUrl }: ServiceControls, count: number) {
  const other = createTestDevice(apiUrl, { deviceId: "other" });
  await other.signIn();
  const { channels } = await other.getGuide({});
  const later = channels[0]?.programmes.filter((programme) => programme.start > guideTime()) ?? [];
  for (const { id } of later.slice(0, count)) await other.setReminder(id);
}

test.beforeEach(({ service }) => service.signIn());

for (const locale of ["en", "ar"] as const) {
  const named = (key: TextKey) => ({ label: new RegExp(`^${strings[locale][key]}$`) });

  test(`a look at Live leaves focus to the tab that follows, in ${locale}`, async ({ start }) => {
    const tv = await start({ device: "tv", locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    for (const [index, control] of [
      [2, "tv.TvHome.heroPlay"],
      [1, "tv.TvSearch.searchField"],
    ] as const) {
      await tv.focus("tv.TvHome.navItem.3");
      await tv.press("select");
      await tv.expectFocus("tv.TvLive.watch");
      await tv.focus(`tv.TvHome.navItem.${index}`);
      await tv.press("select");
      await tv.expectFocus(control);
      await tv.wait(60_000);
      await tv.expectFocus(control);
    }
  });

  test(`a second OK on Live leads to the guide that still loads, and removes no reminder, in ${locale}`, async ({
    start,
    service,
  }) => {
    await setReminders(service, 1);
    const tv = await start({ device: "tv", locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    tv.device.network.delays.set("/v1/guide", 6000);
    await tv.focus("tv.TvHome.navItem.3");
    await tv.press("select");
    await tv.wait(2000);
    await tv.press("select");
    await tv.expectFocus("tv.TvLive.watch");
    await tv.expectShown("tv.TvLive.reminderRemove.0");
    await tv.focus("tv.TvHome.navItem.3");
    await tv.press("back");
    await tv.expectFocus("tv.TvLive.watch");
  });

  test(`an OK on Live after a look at the other tabs leads to the guide too, in ${locale}`, async ({
    start,
  }) => {
    const tv = await start({ device: "tv", locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    tv.device.network.delays.set("/v1/guide", 6000);
    await tv.focus("tv.TvHome.navItem.3");
    await tv.press("select");
    await tv.wait(1000);
    await tv.press("up", "down", "select");
    await tv.expectFocus("tv.TvLive.watch");
  });

  test(`a reminder that is removed leaves its place to its neighbour, in ${locale}`, async ({
    start,
    service,
  }) => {
    await setReminders(service, 3);
    const tv = await start({ device: "tv", locale, link: "pandovira://live" });
    await tv.expectFocus("tv.TvLive.watch");
    await tv.focus("tv.TvLive.reminderRemove.1");
    for (const left of [1, 0]) {
      await tv.press("select");
      await tv.expectGone(`tv.TvLive.reminderRemove.${left + 1}`);
      await tv.expectFocus(`tv.TvLive.reminderRemove.${left}`);
    }
  });

  test(`a channel that doesn't play has focus on what can be done about it, in ${locale}`, async ({
    start,
    service,
  }) => {
    const tv = await start({ device: "tv", locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    for (const { notice, action, ...refusal } of STOPPED) {
      await service.answer({ path: "/v1/playback/*", ...refusal });
      await tv.follow(`pandovira://live/${ids.channel("sahil")}?slotId=earlier`);
      const button = named(action);
      await tv.expectShown(notice);
      await tv.expectFocus(button);
      if (action !== "nav.back") {
        await tv.press("select");
        await tv.wait(2000);
        await tv.expectFocus(button);
        await tv.press("back");
      } else await tv.press("select");
      await tv.expectFocus("tv.TvHome.heroPlay");
    }

    await service.answer({ path: "/v1/playback/sessions/*", status: 410 });
    tv.device.network.delays.set("/v1/playback/live/", 2000);
    await tv.follow(`pandovira://live/${ids.channel("sahil")}`);
    await tv.expectFocus(named("player.loading"));
    await tv.expectShown("player-elsewhere");
    await tv.expectFocus(named("state.elsewhere.action"));
  });

  test(`a match that doesn't play has focus on "Try again", in ${locale}`, async ({ start, service }) => {
    const matchId = await changeFirstMatch(service, ON_AIR);
    await service.answer({ path: "/v1/playback/*", status: 503 });
    const tv = await start({ device: "tv", locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.follow(`pandovira://watch/${matchId}`);
    const button = named("state.tryAgain");
    await tv.expectFocus(button);
    await tv.press("select");
    await tv.wait(2000);
    await tv.expectFocus(button);
  });
}
