import "vyx-common/brand/pandovira";
import { expect, it } from "vitest";
import type { Me, Profile, ProfileKind } from "vyx-common/models/service";
import { canSignOut, canSwitchLocale, localeChoices, offersSignOut, profileLine } from "./tv-account-rules";

function watching(kind: ProfileKind, hasPin: boolean): Me {
  const profile = { id: "p1", name: "Noor", kind, hasPin } as Profile;
  return { signedIn: true, profiles: [profile], activeProfile: profile };
}

it.each([
  ["kids", true, false],
  ["kids", false, true],
  ["adult", true, true],
] as const)("offers to sign out on %s profiles with a PIN: %s", (kind, hasPin, offered) => {
  expect(offersSignOut(watching(kind, hasPin))).toBe(offered);
});

it("signs out once, and only who is signed in", () => {
  const me = watching("adult", false);
  expect([canSignOut("idle", me), canSignOut("signing-out", me), canSignOut("idle", null)]).toEqual([
    true,
    false,
    false,
  ]);
  expect([profileLine(me), profileLine({ ...me, profiles: [] })]).toEqual(["Noor", null]);
});

it("offers the languages that the service supports, or all", () => {
  const offered = (...supported: string[]) => localeChoices(supported).map(({ value }) => value);
  expect([offered("ar", "fr"), offered("fr")]).toEqual([["ar"], ["en", "ar"]]);
  expect([canSwitchLocale("en", "ar", ["en"]), canSwitchLocale("en", "ar", ["ar", "en"])]).toEqual([
    false,
    true,
  ]);
});
