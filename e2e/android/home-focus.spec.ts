/*
 * Checks where a television's focus lands when the cards of the home change under it. Another
 * device signed in to the same service fills the lists, and the television then starts and shows
 * them as rows. Cards are addressed by row and column but compared by their accessibility label,
 * because a removal or a new row shifts the positions. Names must therefore be read before the
 * change whose effect is tested.
 */
import { ids } from "../../content/ids";
import { createTestDevice } from "../../service/testing/device";
import type { ServiceControls } from "../service";
import type { AndroidApplication } from "./application";
import { expect, test } from "./scenario";

const FILM = ids.title("last-dhow");
const TITLES = [FILM, ids.title("dune-signal"), ids.title("cardamom-house")];
const FILM_SEC = 118 * 60;
const LOCALES = ["en", "ar"] as const;

const card = (row: number, col: number) => `tv.TvHome.railItem.${row}.${col}`;

/** The same viewer's other device. */
async function useOtherDevice({ apiUrl }: ServiceControls) {
  const device = createTestDevice(apiUrl, { deviceId: "other" });
  await device.signIn();
  return device;
}

/** A card of the home by what it says, which stays the same wherever the card moves. */
async function nameOf(tv: AndroidApplication, target: string) {
  return String((await tv.view(target)).props.accessibilityLabel);
}

/**
 * Waits for the focus to arrive and looks again after 3.5 seconds, so a late update that moves it
 * elsewhere fails the test.
 */
async function expectFocusOn(tv: AndroidApplication, name: string) {
  await tv.until(`${name} has focus`, () => {
    const control = tv.focused();
    return control !== undefined && tv.find(control)?.props.accessibilityLabel === name;
  });
  // Nothing takes it away again.
  await tv.wait(3500);
  expect(await nameOf(tv, String(tv.focused()))).toBe(name);
}

for (const locale of LOCALES) {
  test(`a title that leaves My list on its page leaves its place in the home to the next, in ${locale}`, async ({
    start,
    service,
  }) => {
    const other = await useOtherDevice(service);
    for (const title of TITLES) await other.addToMyList(title);
    await service.signIn();
    const tv = await start({ device: "tv", locale });
    const [first, , last] = await Promise.all([0, 1, 2].map((col) => nameOf(tv, card(0, col))));
    const nextRow = await nameOf(tv, card(1, 0));
    // The row starts as first, middle, last. Removing column 1 moves last into the gap, where
    // focus goes. Removing column 1 again takes last away, and with nothing after it focus falls
    // back to first. Removing column 0 empties the row, so focus goes to the next row's first
    // card.
    for (const [col, next] of [
      [1, last],
      [1, first],
      [0, nextRow],
    ] as const) {
      await tv.focus(card(0, col));
      await tv.press("select");
      await tv.expectFocus(/^tv\.TvTitle\./);
      await tv.focus("tv.TvTitle.myList");
      await tv.press("select", "back");
      await expectFocusOn(tv, String(next));
    }
  });

  test(`the last row keeps focus when a late service adds rows above it, in ${locale}`, async ({
    start,
    service,
  }) => {
    const other = await useOtherDevice(service);
    await other.addToMyList(FILM);
    await service.signIn();
    const prepare = ({ device }: AndroidApplication) => {
      device.network.isOffline = true;
    };
    const tv = await start({ device: "tv", locale, prepare });
    await tv.focus(card(4, 1));
    const name = await nameOf(tv, card(4, 1));
    tv.device.network.isOffline = false;
    // One row has come in above, so the card that was at row 4 is now at row 5. The name check
    // then proves that it is the same card.
    await tv.expectFocus(card(5, 1));
    await expectFocusOn(tv, name);
  });
}

test("a film that was watched to its end leaves its place to the next one to continue", async ({
  start,
  service,
}) => {
  const other = await useOtherDevice(service);
  // The film is 7080 seconds long and begun at 6180, which leaves 900 to play. The wait for its
  // end allows 1000 seconds.
  const begun = { op: "set", baseVersion: 0, positionSec: FILM_SEC - 900, durationSec: FILM_SEC } as const;
  const items = TITLES.map((itemId, at) => ({
    key: itemId,
    kind: "progress" as const,
    itemId,
    at: new Date(Date.now() - at * 60_000).toISOString(),
    ...begun,
  }));
  await other.postSync({ items });
  await service.signIn();
  const tv = await start({ device: "tv" });
  tv.device.media.set("last-dhow", { durationSec: FILM_SEC });
  const next = await nameOf(tv, card(0, 1));
  await tv.focus(card(0, 0));
  await tv.press("select");
  const film = await tv.player();
  await tv.until("the film is over", () => film.isReleased, 1_000_000);
  await expectFocusOn(tv, next);
});

test("a title that another device removes leaves its place to the next, also for a viewer in the side navigation", async ({
  start,
  service,
}) => {
  const other = await useOtherDevice(service);
  for (const title of TITLES) await other.addToMyList(title);
  await service.signIn();
  const tv = await start({ device: "tv" });
  const [, , last] = await Promise.all([0, 1, 2].map((col) => nameOf(tv, card(0, col))));
  await tv.focus(card(0, 0));
  // The title added last stands first in the row, so this removes the focused card and the next
  // one moves into column 0. After the second removal just the card that began in column 2 is
  // left.
  await other.removeFromMyList(TITLES[2] ?? "");
  await tv.leaveAndReturn();
  await tv.expectFocus(card(0, 0));
  await tv.focus("tv.TvHome.navItem.2");
  await other.removeFromMyList(TITLES[1] ?? "");
  await tv.leaveAndReturn();
  await tv.expectFocus("tv.TvHome.navItem.2");
  await tv.press("select");
  await expectFocusOn(tv, String(last));
});
