import { ids } from "../../content/ids";
import { expect, test } from "./scenario";

const FILM = ids.title("last-dhow");

for (const locale of ["en", "ar"] as const) {
  test(`a viewer watches a film on the television, in ${locale}`, async ({ start, service }) => {
    await service.signIn();
    const tv = await start({ device: "tv", locale, bundle: "development" });
    await tv.expectGone("launch");
    await tv.expectFocus("tv.TvHome.heroPlay");

    await tv.focus("tv.TvHome.railItem.0.2");
    await tv.press("select");
    await tv.expectFocus(/^tv\.TvTitle\./);
    await tv.press("select");
    const { state } = await tv.player();
    await tv.until("the film plays", () => state.positionSec > 5);

    await tv.expectGone("tv-player-chrome");
    await tv.press("back");
    await tv.expectFocus(/^tv\.TvTitle\./);
    await tv.press("back");
    await tv.expectFocus("tv.TvHome.railItem.0.2");
    expect(tv.device.players.every(({ isReleased }) => isReleased)).toBe(true);
  });

  test(`a viewer watches a film on the phone, in ${locale}`, async ({ start, service }) => {
    await service.signIn();
    const phone = await start({ device: "phone", locale, bundle: "development" });
    await phone.expectShown("home-scroll");
    await phone.tap(`card-${FILM}`);
    await phone.tap(/^title-(play|primary)/);
    const { state } = await phone.player();
    await phone.until("the film plays", () => state.positionSec > 5);
    await phone.press("back", "back");
    await phone.expectShown("home-scroll");
    expect(phone.device.players.every(({ isReleased }) => isReleased)).toBe(true);
  });
}
