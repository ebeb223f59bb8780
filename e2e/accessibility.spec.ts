import type { Page } from "@playwright/test";
import type { Locale } from "vyx-common/brand";
import config from "../app.config";
import { ids } from "../content/ids";
import { type Application, expect, test } from "./scenario";

const SERIES = ids.title("pearl-ledger");
const FILM = ids.title("last-dhow");

const CONTROLS = new Set(["button", "link", "tab", "textbox", "slider", "radio", "checkbox", "switch"]);
const GROUPS = new Set(["tablist", "radiogroup", "image", "Video"]);

/** A choice of languages calls each by its own name. */
const LANGUAGES = new Set(["English", "العربية"]);

interface Spoken {
  role: string;
  name: string;
}

/** The browser's accessibility tree, as a screen reader gets it. */
async function spokenOn(page: Page): Promise<Spoken[]> {
  const session = await page.context().newCDPSession(page);
  const { nodes } = await session.send("Accessibility.getFullAXTree");
  await session.detach();
  return nodes
    .filter(({ ignored }) => !ignored)
    .map(({ role, name }) => ({ role: role?.value ?? "", name: (name?.value ?? "").trim() }))
    .filter(({ role }) => CONTROLS.has(role) || GROUPS.has(role));
}

const hasArabic = (text: string) => /\p{Script=Arabic}/u.test(text);
const hasLatin = (text: string) => /\p{Script=Latin}/u.test(text);

/** Names of viewers, qualities and ratings are Latin in Arabic sentences too, but no control is called by them alone. */
const isForeign = (name: string, locale: Locale) =>
  locale === "ar" ? hasLatin(name) && !hasArabic(name) : hasArabic(name);

function faultOf({ role, name }: Spoken, locale: Locale): string | null {
  if (!name) return `${role} without a name`;
  const parts = name.split(/[,،] /);
  if (new Set(parts).size < parts.length) return `said twice: ${name}`;
  return CONTROLS.has(role) && !LANGUAGES.has(name) && isForeign(name, locale)
    ? `not in ${locale}: ${name}`
    : null;
}

async function expectNamed({ page }: Application, locale: Locale) {
  await expect(page.locator("html")).toHaveAttribute("lang", locale);
  const spoken = await spokenOn(page);
  expect(spoken.filter(({ role }) => CONTROLS.has(role)).length).toBeGreaterThan(3);
  expect(spoken.map((each) => faultOf(each, locale)).filter(Boolean)).toEqual([]);
}

test.beforeEach(({ service }) => service.signIn());

for (const locale of ["en", "ar"] as const) {
  test(`names every control of the television's screens, in ${locale}`, async ({ tv }) => {
    await tv.open("/", { locale });
    await tv.expectFocus("tv.TvHome.heroPlay");
    await tv.press("back");
    await expect(tv.byId("tv-side-nav-wordmark")).toBeVisible();
    await expectNamed(tv, locale);

    await tv.open(`/title/${SERIES}`, { locale });
    await tv.expectFocus("tv.TvTitle.play");
    await expectNamed(tv, locale);

    await tv.open(`/play/${FILM}`, { locale });
    await tv.expectFocus("tv.TvPlayer.playPause");
    await expectNamed(tv, locale);

    await tv.open("/gallery", { locale });
    await expect(tv.byId("tv-gallery")).toBeVisible();
    await expectNamed(tv, locale);
  });

  test(`names every control of the phone's screens, in ${locale}`, async ({ phone }) => {
    await phone.open("/", { locale });
    await expect(phone.byId("section-live-now")).toBeVisible();
    await expectNamed(phone, locale);

    await phone.open(`/title/${SERIES}`, { locale });
    await expect(phone.byId("episode-row-1")).toBeVisible();
    await expectNamed(phone, locale);

    await phone.open(`/play/${FILM}`, { locale });
    await phone.byId("player-play-pause").click();
    await phone.byId("player-tracks").click();
    await expect(phone.byId("tracks-sheet")).toBeVisible();
    await expectNamed(phone, locale);

    await phone.open("/gallery", { locale });
    await expect(phone.byId("phone-gallery")).toBeVisible();
    await expectNamed(phone, locale);
  });
}

test("the gallery is for local builds alone", async ({ phone }) => {
  const env = { ...config.extra?.env, name: "test" };
  await phone.open("/gallery", { build: { env } });
  await expect(phone.screen("NotFound")).toBeVisible();
});
