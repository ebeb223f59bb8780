import "vyx-common/brand/pandovira";
import { expect, test } from "vitest";
import { translator } from "vyx-common/i18n";
import { textHeight } from "../../../tv/text-estimate";
import { TV_MIN_WINDOW, tvTypeBox } from "../../../tv/tv-size";
import { actionCentres, codeStepHeight, headerBox, startStepHeight } from "./sign-in-height";
import { codeFieldWidth } from "./sign-in-layout";

const BOARD = { width: 1920, height: 1080 };

test("a text takes as many lines as its column needs", () => {
  const body = tvTypeBox("tv_body", TV_MIN_WINDOW);
  expect([0, 52, 53, 120].map((length) => textHeight("x".repeat(length), body, 408))).toEqual([
    18, 18, 36, 54,
  ]);
});

test("measures follow the window up to the board", () => {
  const windows = [BOARD, TV_MIN_WINDOW, { width: 3840, height: 2160 }];
  expect(windows.map(codeFieldWidth)).toEqual([240, 120, 240]);
  expect(windows.map(headerBox)).toEqual([56, 28, 56]);
  expect(actionCentres(["Ok", "Cancel"], BOARD)).toEqual([37.5, 163.5]);
});

test.each([
  ["en", BOARD],
  ["ar", BOARD],
  ["en", TV_MIN_WINDOW],
  ["ar", TV_MIN_WINDOW],
] as const)("both steps fit the window with all that they can say, in %s at %o", (locale, window) => {
  const t = translator(locale);
  const start = startStepHeight(window, {
    title: t("tvSignin.title"),
    lede: t("tvSignin.lede"),
    error: t("err.NUMBER_NOT_SUPPORTED"),
    modes: true,
    fieldError: t("signin.badNumber"),
    privacy: true,
  });
  const code = codeStepHeight(window, {
    title: t("tvSignin.codeTitle"),
    lede: t("tvSignin.codeLede", { destination: "somebody.with.a.long.name@example.com", minutes: 10 }),
    status: t("tvSignin.newCodeSent", { destination: "somebody.with.a.long.name@example.com" }),
    field: true,
    error: t("err.CODE_INVALID_LEFT", { left: 4 }),
    actions: [t("tvSignin.verify"), t("tvSignin.newCodeIn", { time: "0:30" }), t("tvSignin.changeNumber")],
  });
  expect(Math.max(start, code)).toBeLessThanOrEqual(window.height);
});
