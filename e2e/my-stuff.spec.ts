/*
 * Checks the viewer's own lists, the saved titles and those begun, from two devices at once. A
 * second device fills or changes the lists directly at the service, and the page under test then
 * signs in, opens the lists and edits them by touch or by remote. Outcomes are read from the
 * count, the toast, the focused element and, for undo, the requests that the service logged. The
 * lists have to be filled before the page opens, since the key presses rely on the cards being
 * there.
 */
import { UNDO_MS } from "vyx-common/models/my-stuff";
import { ids } from "../content/ids";
import { createTestDevice, type TestDevice } from "../service/testing/device";
import { homeOf, titlesOf } from "./home-screen";
import { expectPlaying } from "./picture";
import { type Application, expect, type ServiceControls, test } from "./scenario";

const FILM = ids.title("last-dhow");
const SERIES = ids.title("pearl-ledger");
const LINK = "/account/my-stuff";

/** The viewer's other device. */
async function useOtherDevice({ apiUrl }: ServiceControls) {
  const device = createTestDevice(apiUrl, { deviceId: "other" });
  await device.signIn();
  return device;
}

async function pullDown({ page, byId }: Application) {
  const list = await byId("mystuff-card-first").boundingBox();
  // Playwright gives no box for an element that isn't visible.
  if (!list) throw new Error("No card to pull");
  await page.mouse.move(list.x + 50, list.y + 50);
  await page.mouse.down();
  // The pull goes 250 pixels down in five moves of 50, so the page sees a drag and not a single
  // jump.
  await page.mouse.move(list.x + 50, list.y + 300, { steps: 5 });
  await page.mouse.up();
}

test("titles that another device added can be removed here, and those it removes go", async ({
  phone,
  service,
}) => {
  const other = await useOtherDevice(service);
  await other.addToMyList(FILM);
  await other.addToMyList(SERIES);
  await service.signIn();
  await phone.open(LINK);
  // A locator is looked up anew at each use, so this one still serves after the page has been
  // opened again.
  const count = phone.byId("mystuff-count");
  await expect(count).toHaveText("2 titles");
  await phone.byId("mystuff-edit").click();
  // By then the next title is where the second tap lands.
  await phone.byId("mystuff-remove-first").dblclick();
  await expect(phone.byId("mystuff-toast")).toHaveText(/^Removed .+ from My list$/);
  await expect(count).toHaveText("1 title");
  await expect(phone.byId("mystuff-toast")).toHaveCount(0);

  // A fresh start reads the list again, so the removal has to have outlasted the page that made
  // it.
  await phone.open(LINK);
  await expect(count).toHaveText("1 title");
  // The test doesn't fix which of the two titles was first, so it asks the service which one is
  // left.
  const { items } = await other.getPersonalRow("my-list");
  await other.removeFromMyList(items[0]?.id ?? "");
  await pullDown(phone);
  await expect(phone.byId("mystuff-empty")).toBeVisible();
});

test("what was begun is removed, brought back, and kept when the service refuses", async ({
  phone,
  service,
}) => {
  const other = await useOtherDevice(service);
  // 3000 seconds less the 600 played are 2400, which the card shows as 40 minutes left.
  const begun = { op: "set", baseVersion: 0, positionSec: 600, durationSec: 3000 } as const;
  const at = new Date().toISOString();
  await other.postSync({ items: [{ key: "begun", kind: "progress", itemId: FILM, at, ...begun }] });
  await service.signIn();
  await phone.open(LINK);
  await phone.byId("mystuff-tab-continue").click();
  const left = phone.byId("mystuff-continue-left-first");
  await expect(left).toHaveText("40 min left");
  await phone.byId("mystuff-edit").click();
  await phone.byId("mystuff-remove-first").click();
  await expect(phone.byId("mystuff-empty")).toBeVisible();
  await phone.byId("mystuff-undo").click();
  await expect(left).toHaveText("40 min left");
  // Keeps the requests whose path ends in the film's id and leaves out preflights, so a removal
  // and its undo come down to one DELETE followed by one PUT.
  const sent = async () =>
    (await service.requests()).filter(({ path, method }) => path.endsWith(FILM) && method !== "OPTIONS");
  await expect.poll(async () => (await sent()).map(({ method }) => method)).toEqual(["DELETE", "PUT"]);
  // Index 1 is the PUT. It has to carry the old position, or the undo would bring the film back
  // from its beginning.
  expect((await sent())[1]?.body).toMatchObject({ progress: { [FILM]: { positionSec: 600 } } });

  // Set only now, as the first removal had to succeed. Editing is still on after the undo, so the
  // remove button can be pressed again without another tap on Edit.
  await service.answer({ method: "DELETE", path: "/v1/me/rows/*", status: 500 });
  await phone.byId("mystuff-remove-first").click();
  await expect(phone.byId("mystuff-toast")).toHaveText(/^We couldn't remove .+\. Try again\.$/);
  await expect(left).toBeVisible();
});

test("a remote clears the list from one place", async ({ tv, service }) => {
  const other = await useOtherDevice(service);
  // Added one after another, so that the order of the list doesn't depend on which request is
  // quicker.
  for (const slug of ["last-dhow", "pearl-ledger", "dune-signal"]) await other.addToMyList(ids.title(slug));
  await service.signIn();
  await tv.open(LINK);
  await expect(tv.byId("mystuff-card-first")).toBeVisible();
  await tv.press("down", "down");
  await tv.expectFocus("mystuff-card-first");
  // The presses end on the edit button. Once chosen, it gives way to Done, which has to have the
  // focus.
  await tv.press("right", "right", "right", "select");
  await tv.expectFocus("mystuff-done");
  await tv.press("down", "left", "left");
  // After each removal the next title moves up into first place and the focus stays there, so the
  // same key clears three titles down to one without any move in between.
  for (const left of ["2 titles", "1 title"]) {
    await tv.expectFocus("mystuff-remove-first");
    await tv.press("select");
    await expect(tv.byId("mystuff-count")).toHaveText(left);
  }
  await tv.expectFocus("mystuff-remove-first");

  await tv.press("down");
  await tv.expectFocus("mystuff-undo");
  // Waits a second longer than the undo is normally offered. While the remote's focus is on it, it
  // must not disappear.
  await tv.page.waitForTimeout(UNDO_MS + 1000);
  await tv.expectFocus("mystuff-undo");
  await tv.press("select");
  // One title was left, and the undo brings back only the last of the two removed.
  await expect(tv.byId("mystuff-count")).toHaveText("2 titles");
  // Another press removes nothing.
  await tv.expectFocus("mystuff-done");
});

test("a remote goes on from a title that its own page took off the list, and edits one that is left", async ({
  tv,
  service,
}) => {
  const other = await useOtherDevice(service);
  await other.addToMyList(FILM);
  await other.addToMyList(SERIES);
  await service.signIn();
  await tv.open(LINK);
  await expect(tv.byId("mystuff-card-second")).toBeVisible();
  // Opens the second card, so that the title taken off the list is the very one the focus would
  // return to.
  await tv.press("down", "down", "right", "select");
  await tv.expectFocus("tv.TvTitle.play");
  // The page is still filling, and may not have a way there for the first press.
  await expect(async () => {
    await tv.press("right");
    await expect(tv.byId("tv.TvTitle.myList")).toBeFocused({ timeout: 1000 });
  }).toPass();
  await tv.press("select", "back");
  await expect(tv.byId("mystuff-count")).toHaveText("1 title");
  // The card that was opened no longer exists, so the focus falls to the one that is left.
  await tv.expectFocus("mystuff-card-first");
  await tv.press("right");
  await tv.expectFocus("mystuff-edit");
});

test.describe("a remote in a long list", () => {
  // Also the order on the page: openContinue dates the first as begun now and each further one a
  // minute earlier.
  const BEGUN = ["pearl-ledger", "dune-signal", "cardamom-house", "ninety-floors", "last-dhow"];

  async function openContinue(tv: Application, service: ServiceControls, other: TestDevice) {
    const begun = { op: "set", baseVersion: 0, positionSec: 600, durationSec: 3000 } as const;
    const items = BEGUN.map((slug, index) => ({
      key: slug,
      kind: "progress" as const,
      itemId: ids.title(slug),
      at: new Date(Date.now() - index * 60_000).toISOString(),
      ...begun,
    }));
    await other.postSync({ items });
    await service.signIn();
    await tv.open(LINK);
    // Keys pressed before the five titles have arrived would find no card to go to.
    await expect(tv.byId("mystuff-tab-continue")).toHaveText(/5/);
    await tv.press("down", "right", "select", "down");
    await tv.expectFocus("mystuff-card-first");
  }

  test("gets to the undo, and from there to no other title's removal", async ({ tv, service }) => {
    await openContinue(tv, service, await useOtherDevice(service));
    await tv.press("right", "up", "select");
    await tv.expectFocus("mystuff-done");
    // The cards stand two in a row. From Done the first press gets to the second card and the next
    // to the fourth, which is "ninety-floors".
    await tv.press("down", "down");
    const remove = `mystuff-remove-${ids.title("ninety-floors")}`;
    await tv.expectFocus(remove);
    await tv.press("up");
    await tv.expectFocus("mystuff-remove-second");
    // What lies below is known once the list has scrolled.
    await (await tv.byId("mystuff-remove-second").elementHandle())?.waitForElementState("stable");
    // The refusal is held back, so the undo is on offer while the removal is undecided. The call
    // of answer() without arguments below lets it go.
    await service.answer({ method: "DELETE", path: "/v1/me/rows/*", status: 500, held: true });
    await tv.press("select", "down");
    await tv.expectFocus("mystuff-undo");
    await service.answer();
    await expect(tv.byId("mystuff-undo")).toHaveCount(0);
    // The refused removal takes the undo away under the focus. It has to land on Done, since on a
    // remove button the viewer's next press would remove another title.
    await tv.expectFocus("mystuff-done");
  });

  test("leads from Back to no card that is scrolled out of sight", async ({ tv, service }) => {
    const other = await useOtherDevice(service);
    // A title can stand in several rows of the home, and adding it twice would leave the list
    // short of 15. The set keeps each id once.
    const titles = new Set(titlesOf(await homeOf(service)).map(({ id }) => id));
    for (const id of [...titles].slice(0, 15)) await other.addToMyList(id);
    await service.signIn();
    await tv.open(LINK);
    await expect(tv.byId("mystuff-tab-list")).toHaveText(/15/);
    await tv.press("down", "down", "down", "down");
    await expect(tv.byId("mystuff-card-first")).not.toBeInViewport();
    // Focus is set directly, as moving there by keys would scroll the list back up and bring the
    // first card into view.
    await tv.byId("mystuff-back").focus();
    await tv.press("up");
    await tv.expectFocus("mystuff-back");
  });

  test("stays on the title that was played", async ({ tv, service }) => {
    await openContinue(tv, service, await useOtherDevice(service));
    // Two rows down from the first card is the fifth, the film, which was begun longest ago.
    await tv.press("down", "down");
    await tv.expectFocus(`mystuff-card-${FILM}`);
    await tv.press("select");
    await expectPlaying(tv);
    await tv.press("back", "back");
    // Playing made the film the latest one begun, so its card has moved from fifth place to first.
    // The focus has to follow the title and not the place.
    await tv.expectFocus("mystuff-card-first");
    await expect(tv.focused()).toHaveAccessibleName(/Last Dhow/);
    await expect(tv.focused()).toBeInViewport({ ratio: 1 });
  });
});
