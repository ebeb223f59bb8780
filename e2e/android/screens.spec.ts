/*
 * Walks through the screens of the television and the phone by keys, taps, typing and links, and
 * checks which control has focus and what is shown. Delays and failures of the service are set
 * before the step that meets them. Where the visible result isn't enough, the tests look at the
 * device underneath: its views and their properties, its scroll offsets, what it received and what
 * the application asked of it.
 */
import { ids } from "../../content/ids";
import type { AndroidApplication } from "./application";
import { expect, test } from "./scenario";

test("leaving a title that still loads is no outage", async ({ start, service }) => {
  await service.signIn();
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  // Set once home is there, so only the title is slow. Select and Back follow each other in one
  // call, well within the 1.5 s.
  tv.device.network.delays.set("/v1/titles/", 1500);
  await tv.focus("tv.TvHome.railItem.0.2");
  await tv.press("select", "back");
  // Looks every 100 ms for 10 s, since a message could come and go between two distant checks.
  // That is far longer than the late answer needs.
  for (let waited = 0; waited < 10_000; waited += 100) {
    expect(tv.isShown(/offline|unavailable/), tv.summary()).toBe(false);
    await tv.wait(100);
  }
});

test("a tab that Back or a link leads to has focus", async ({ start, service }) => {
  await service.signIn();
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  const tabs = [
    ["account", 0, /^tv\.TvAccount\./],
    ["search", 1, "tv.TvSearch.searchField"],
  ] as const;
  // Each tab is entered twice, through the navigation and through a link, and Back has to lead to
  // home's content both times.
  for (const [name, index, control] of tabs) {
    await tv.focus(`tv.TvHome.navItem.${index}`);
    await tv.press("select");
    await tv.expectFocus(control);
    await tv.press("back");
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.follow(`pandovira://${name}`);
    await tv.expectFocus(control);
    await tv.press("back");
    await tv.expectFocus("tv.TvHome.heroPlay");
  }
});

test("a television that was left by Back is opened again on its content", async ({ start }) => {
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.press("back");
  // The first Back only moves focus to the navigation, and the second one leaves. The return must
  // not bring back this focus.
  await tv.expectFocus("tv.TvHome.navItem.2");
  await tv.press("back");
  expect(tv.device.asked.exits).toBe(1);
  await tv.leaveAndReturn();
  await tv.expectFocus("tv.TvHome.heroPlay");
});

test("a panel takes no key for a screen that a link has opened over it", async ({ start, service }) => {
  await service.signIn();
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.follow("pandovira://profiles");
  await tv.focus("tv.TvProfiles.profile.1");
  await tv.press("select");
  await tv.expectShown("tv-profiles-pin");
  // The panel for the PIN stays open beneath the title. If it still took keys, the first Back
  // would close it instead of the title; afterwards it must have focus again and answer the second
  // Back.
  await tv.follow(`pandovira://title/${ids.title("pearl-ledger")}`);
  await tv.expectFocus("tv.TvTitle.play");
  await tv.press("back");
  await tv.expectFocus(/^tv\.TvProfiles\.pinKey/);
  await tv.press("back");
  await tv.expectFocus("tv.TvProfiles.profile.1");
});

test("while a tab loads, no control of another one has focus", async ({ start, service }) => {
  await service.signIn();
  const prepare = (tv: AndroidApplication) => void tv.device.network.delays.set("/v1/guide", 8000);
  const tv = await start({ device: "tv", prepare });
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.follow("pandovira://live");
  await tv.expectShown("tv-live-loading");
  while (tv.isShown("tv-live-loading")) {
    // Allows no focus at all, which becomes an empty text, or the navigation item of the tab that
    // loads.
    expect(tv.focused() ?? "").toMatch(/^(tv\.TvHome\.navItem\.3)?$/);
    await tv.wait(200);
  }
  await tv.expectFocus("tv.TvLive.watch");
});

test("a swipe in Arabic shows the texts of the slide that it leads to", async ({ start }) => {
  const phone = await start({ device: "phone", locale: "ar" });
  const pager = await phone.view("modern-hero-pager");
  const dots = () =>
    phone.device.viewsUnder(phone.find("modern-hero-dots") ?? pager).map(({ props }) => Number(props.width));
  // The widest dot marks the slide that is shown.
  const shown = () => dots().indexOf(Math.max(...dots()));
  const { width, height } = { width: 390, height: 500 };
  const count = dots().length;
  // Offsets count from the left while Arabic slides run from the right, so slide 0 lies at (count
  // - 1) * width and slide 1 one width before it. With five slides, x is 3 * 390 = 1170 and the
  // second dot must be the wide one.
  const event = {
    contentOffset: { x: (count - 2) * width, y: 0 },
    contentSize: { width: count * width, height },
    layoutMeasurement: { width, height },
  };
  phone.device.views.emit(pager, "topScrollBeginDrag", event);
  phone.device.views.emit(pager, "topMomentumScrollEnd", event);
  await phone.wait(100);
  expect(shown()).toBe(1);
});

test("controllers alone scroll a television's pages", async ({ start }) => {
  const tv = await start({ device: "tv" });
  async function expectControlled(target: string) {
    await tv.expectFocus(target);
    const scrollers = tv.device.views.shown().filter(({ type }) => type.includes("ScrollView"));
    // Without a scroller, the loop would check nothing and pass.
    expect(scrollers.length).toBeGreaterThan(0);
    // A scroll view that also follows focus by itself would compete with the application's own
    // scrolling.
    for (const { props } of scrollers) expect(props.scrollsChildToFocus, target).toBe(false);
  }
  await expectControlled("tv.TvHome.heroPlay");
  for (const [tab, target] of [
    [3, "tv.TvLive.watch"],
    [1, "tv.TvSearch.searchField"],
  ] as const) {
    await tv.focus(`tv.TvHome.navItem.${tab}`);
    await tv.press("select");
    await expectControlled(target);
  }
});

test("no key takes views of the guide out and puts them back", async ({ start }) => {
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  await tv.focus("tv.TvHome.navItem.3");
  await tv.press("select");
  await tv.expectFocus("tv.TvLive.watch");
  await tv.view(/^tv\.TvLive\.guideBlock\./);
  const blocks = tv.device.views.shown().flatMap(({ props }) => {
    const id = String(props.testID);
    return id.startsWith("tv.TvLive.guideBlock.") ? [id] : [];
  });
  expect(blocks.length).toBeGreaterThan(5);
  // Counted from here, so views put back while the guide was being built don't matter.
  const before = tv.device.views.putBack().length;
  for (const block of blocks.slice(0, 5)) {
    await tv.focus(block);
    await tv.expectFocus(block);
  }
  expect(tv.device.views.putBack().length - before).toBe(0);
});

for (const locale of ["en", "ar"] as const) {
  test(`a season's row begins at the viewer's episode, in ${locale}`, async ({ start, service }) => {
    await service.signIn();
    const tv = await start({ device: "tv", locale, link: `pandovira://title/${ids.title("pearl-ledger")}` });
    const card = await tv.view("tv.TvTitle.episodeCard.1");
    await tv.wait(1000);
    const { views, viewsUnder, scrolling } = tv.device;
    // The row has no name to look for, so it is recognised by its contentOffset and by the
    // episode's card among the views under it.
    const row = views
      .shown()
      .findLast(
        (view) =>
          view.props.contentOffset !== undefined && viewsUnder(view).some(({ tag }) => tag === card.tag),
      );
    const asked = row?.props.contentOffset as { x: number };
    // Compares where the row really stands with the offset it was given. If no row was found,
    // reading x throws, so the test can't pass on nothing.
    expect(scrolling.offsetOf(row?.tag ?? 0)).toBe(asked.x);
  });
}

test("a development build signs itself in to the local service", async ({ start }) => {
  const tv = await start({ device: "tv", build: { SKIP_AUTH: true } });
  // The test doesn't sign in itself; an answer of the service that says signedIn is the proof that
  // the application did.
  const { received } = tv.device.network;
  await tv.until("somebody is signed in", () =>
    received.some(({ url, text }) => url.endsWith("/v1/me") && text.includes('"signedIn":true')),
  );
});

test("a phone's form ends where the keyboard begins", async ({ start }) => {
  const phone = await start({ device: "phone" });
  const { height } = phone.device.keyboard;
  const expectFreeSpace = (form: string, space: number) =>
    phone.until(`${form} leaves ${space}`, () => phone.find(form)?.props.paddingBottom === space);
  await phone.tap("tab-account");
  await phone.type("signin-identifier", "viewer@example.com");
  await expectFreeSpace("signin-start", height);
  await phone.tap("signin-continue");
  await expectFreeSpace("verify-screen", height);
});

test("a screen that breaks keeps focus, takes nothing else with it, and can be tried again", async ({
  start,
  service,
}) => {
  await service.signIn();
  const tv = await start({ device: "tv" });
  await tv.expectFocus("tv.TvHome.heroPlay");
  // The application runs with its own globals, and changing the test's Intl wouldn't reach it. The
  // constructor of an engine object's constructor is the engine's Function, which returns the
  // global object from inside.
  const engine: typeof globalThis = tv.device.stored.constructor.constructor("return globalThis")();
  const { prototype } = engine.Intl.DateTimeFormat;
  // Kept whole, since format is a getter on the prototype and has to be put back as it was.
  // Spreading it below also keeps it configurable, without which the second definition would
  // throw.
  const format = Object.getOwnPropertyDescriptor(prototype, "format") as PropertyDescriptor;
  await tv.focus("tv.TvHome.navItem.3");
  Object.defineProperty(prototype, "format", {
    ...format,
    get() {
      throw new engine.Error("no dates");
    },
  });
  await tv.press("select");
  await tv.expectFocus("screen-error-retry");
  await tv.expectShown("tv.TvHome.navItem.3");
  tv.expectWarning("screen.broken");
  // React reports it twice.
  tv.expectWarning("no dates");
  tv.expectWarning("no dates");

  // Repaired before the retry is pressed, so that the same screen can now succeed.
  Object.defineProperty(prototype, "format", format);
  await tv.press("select");
  await tv.expectFocus("tv.TvLive.watch");
});

test("a text field keeps no focus for the tab that follows", async ({ start }) => {
  const phone = await start({ device: "phone" });
  await phone.tap("tab-search");
  await phone.type("search-field", "dhow");
  await phone.tap("tab-home");
  await phone.expectShown("modern-hero");
  expect(phone.focused()).toBeUndefined();
});

// An undefined resizeMethod means that the phone's picture must not set the property at all.
for (const [device, resizeMethod, picture] of [
  ["tv", "resize", /^tv\.TvHome\.railItem\..*-art$/],
  ["phone", undefined, /^card-art-/],
] as const) {
  test(`a ${device} decodes a card's picture ${resizeMethod ? "at the card's size" : "whole"}`, async ({
    start,
  }) => {
    const application = await start({ device });
    expect((await application.view(picture)).props.resizeMethod).toBe(resizeMethod);
  });
}

/** The cells of a veil, in columns and rows. */
const VEIL_CELLS = 4 * 8;

for (const [home, delayMs, isVeiled] of [
  ["at hand", 0, false],
  ["late", 6000, true],
] as const) {
  test(`a home that is ${home} ${isVeiled ? "uncovers" : "just shows"} its picture`, async ({
    start,
    service,
  }) => {
    await service.signIn();
    const tv = await start({
      device: "tv",
      build: { modernHome: false },
      prepare: ({ device }) => void device.network.delays.set("/v1/screens/home", delayMs),
    });
    const picture = await tv.view("tv-home-hero-art");
    // A veil adds 32 cells under the picture, so more than 32 views there mean that it is covered.
    // A bare picture has fewer.
    expect(tv.device.viewsUnder(picture).length > VEIL_CELLS).toBe(isVeiled);
  });
}

test("where guests may not watch, a service that is late or gone for a moment leaves a sign-in alone", async ({
  start,
  service,
}) => {
  // Without guests the application opens on the sign-in form, which is why the test types at once
  // without going anywhere.
  const phone = await start({ device: "phone", build: { guestModeEnabled: false } });
  await phone.type("signin-identifier", "mona@example.com");
  phone.device.network.delays.set("/v1/", 6000);
  await phone.tap("signin-continue");
  await phone.type("verify-digit-1", "123456");
  await phone.type("create-first-name", "Mona");
  // From here the service fails on these paths for a whole minute. The half-finished form must
  // stay, with the name still in it, rather than give way to an error or start again.
  await service.answer({ path: "/v1/*", status: 0 });
  await phone.wait(60_000);
  expect((await phone.view("create-first-name")).props.text).toBe("Mona");
  await phone.press("back", "back");
  await phone.expectShown("home-scroll");
});
