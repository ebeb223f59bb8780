import { describe, expect, test, vi } from "vitest";
import { pickProfile } from "../../unused/profiles/pick-profile";
import { ApiError } from "../service/api-error";
import type { Me, Profile } from "../service/me";
import { pickStep } from "./pick-step";
import { pinPurpose } from "./profile-pin";
import { stepBeforeEdit } from "./profile-rights";

const layla = { id: "p1", kind: "adult", hasPin: false } as Profile;
const omar = { id: "p2", kind: "adult", hasPin: true } as Profile;
const noor = { id: "p3", kind: "kids", hasPin: true } as Profile;
const sami = { id: "p4", kind: "kids", hasPin: false } as Profile;

test.each([
  ["the active profile", omar, omar, "home"],
  ["an open profile", null, layla, "select"],
  ["a kids profile, whatever its PIN", layla, noor, "select"],
  ["a locked profile", layla, omar, "pin"],
  ["any profile from a locked kids profile", noor, sami, "pin"],
  ["any profile from an open kids profile", sami, noor, "select"],
])("%s leads on as it should", (_, active, chosen, step) => {
  expect(pickStep(active, chosen, false)).toBe(step);
  expect(pickStep(active, chosen, true)).toBe("edit");
});

const family = [layla, omar, noor, sami];
const locked = [omar, noor, sami];

test.each([
  ["a locked adult profile", family, omar, "pin"],
  ["an open one", family, layla, null],
  ["a locked kids profile", family, noor, "adult"],
  ["an open one", family, sami, null],
  ["a new one", family, null, null],
  ["an open kids profile among locked ones", locked, sami, "adult"],
  ["a new one among locked ones", locked, null, "adult"],
  ["a new one among kids profiles", [noor, sami], null, null],
])("while nobody is active, %s is edited after what its lock wants", (_, profiles, profile, step) => {
  expect(stepBeforeEdit(null, profiles, profile)).toBe(step);
  expect(stepBeforeEdit(omar, profiles, profile)).toBeNull();
  expect(stepBeforeEdit(sami, profiles, profile)).toBe("adult");
});

test("the PIN is that of the profile entered, or else of the kids profile left", () => {
  expect(pinPurpose(noor, omar)).toEqual({ kind: "unlock", profile: omar });
  expect(pinPurpose(noor, layla)).toEqual({ kind: "exit", profile: noor });
});

describe("pickProfile", () => {
  const refusing = (code: string, details?: object) => ({
    setActiveProfile: async (): Promise<Me> => {
      throw Object.assign(new ApiError(403, code), { details });
    },
  });

  test("selects with the PIN, and not before there is one", async () => {
    const me = { signedIn: true } as Me;
    const api = { setActiveProfile: vi.fn(async () => me) };
    expect(await pickProfile(api, noor, layla)).toMatchObject({ kind: "pin", purpose: { profile: noor } });
    expect(api.setActiveProfile).not.toHaveBeenCalled();
    expect(await pickProfile(api, noor, layla, { pin: "1234" })).toEqual({ kind: "selected", me });
    expect(api.setActiveProfile).toHaveBeenCalledExactlyOnceWith("p1", "1234");
  });

  test.each([
    ["PIN_REQUIRED", { kind: "pin", purpose: null, profile: layla }],
    ["PIN_INVALID", { kind: "wrong-pin", profile: layla }],
    ["PIN_LOCKED", { kind: "locked", profile: layla, retryAfterSec: 90 }],
  ])("answers %s with what comes next", async (code, outcome) => {
    expect(await pickProfile(refusing(code, { retryAfterSec: 90 }), null, layla)).toEqual(outcome);
  });

  test("leaves other failures to the caller", async () => {
    await expect(pickProfile(refusing("NOT_FOUND"), null, layla)).rejects.toMatchObject({
      code: "NOT_FOUND",
    });
  });
});
