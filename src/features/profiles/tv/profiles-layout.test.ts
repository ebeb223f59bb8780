import "vyx-common/brand/pandovira";
import { expect, test } from "vitest";
import { translator } from "vyx-common/i18n";
import { avatarReach } from "../../../tv/focus-reach";
import { TV_MIN_WINDOW } from "../../../tv/tv-size";
import { firstProfileHeight, swatchRowWidth } from "./first-profile-layout";
import { pinPanelLayout } from "./pin-panel-layout";
import { profilesHeight, profilesPinHeight } from "./profiles-height";
import { profilesLayout, profilesRowWidth } from "./profiles-layout";

const BOARD = { width: 1920, height: 1080 };

test.each([
  [
    BOARD,
    { column: 200, avatar: 176, gap: 56, nameClear: 31, top: 96, bottom: 32, sectionGap: 48, pinGap: 16 },
  ],
  [TV_MIN_WINDOW, { column: 100, avatar: 88, gap: 28, nameClear: 20, top: 48, bottom: 16, sectionGap: 24 }],
  [
    { width: 3840, height: 2160 },
    { column: 400, avatar: 352, nameClear: 52, headerGap: 16, kidsBadge: 34 },
  ],
  [
    { width: 1280, height: 720 },
    { avatar: 117, frame: { x: 64, y: 43 } },
  ],
])("who's watching in a window of %o", (window, layout) => {
  expect(profilesLayout(window)).toMatchObject(layout);
});

test("a focused avatar grows and has a ring", () => {
  expect([176, 88, 352].map(avatarReach)).toEqual([15, 12, 20]);
});

test("the PIN panel widens for its longest button", () => {
  expect(pinPanelLayout(BOARD)).toMatchObject({ column: 520, pad: { width: 288, height: 324 }, control: 64 });
  expect(pinPanelLayout(TV_MIN_WINDOW)).toMatchObject({ column: 260, pad: { width: 144, height: 162 } });
  expect(pinPanelLayout(BOARD, ["", "x".repeat(60)]).column).toBe(855);
});

test.each([
  ["en", BOARD],
  ["ar", BOARD],
  ["en", TV_MIN_WINDOW],
  ["ar", TV_MIN_WINDOW],
] as const)("every screen of profiles fits the window, in %s at %o", (locale, window) => {
  const t = translator(locale);
  const choice = { title: t("whos.title"), kids: true };
  const heights = [
    profilesHeight(window, { ...choice, helper: t("tvProfiles.helper"), note: t("tvProfiles.note") }),
    profilesPinHeight(window, {
      ...choice,
      panel: {
        heading: t("pin.title", { name: "x".repeat(20) }),
        note: t("err.PIN_LOCKED"),
        actions: [t("tvProfiles.continueAs", { name: "x".repeat(20) })],
      },
    }),
    firstProfileHeight(window, {
      title: t("firstProfile.title"),
      lede: t("firstProfile.lede"),
      error: t("err.NAME_TAKEN"),
      nameError: t("firstProfile.nameRule"),
    }),
  ];
  expect(Math.max(...heights)).toBeLessThanOrEqual(window.height);
  expect(profilesRowWidth(window, 5)).toBeLessThanOrEqual(window.width);
  expect(swatchRowWidth()).toBe(384);
});
