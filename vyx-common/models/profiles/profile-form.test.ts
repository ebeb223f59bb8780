import { describe, expect, test } from "vitest";
import type { Profile } from "../service/me";
import type { KidsPolicy } from "./kids-policy";
import { defaultKids, halfHours, type KidsRules, withAgeBand } from "./kids-rules";
import { createBody, patchBody, patchBodyOver } from "./profile-body";
import { formFromProfile, formProblems, newProfileForm, type ProfileForm } from "./profile-form";

const NEW = "New profile";

const omar = {
  id: "p2",
  name: "Omar",
  kind: "adult",
  avatarColour: "tile-lapis",
  language: "en",
  autoplayNext: true,
  hasPin: true,
} satisfies Profile;
const noor = { ...omar, id: "p3", name: "Noor", kind: "kids", avatarColour: "kids" } satisfies Profile;
const policy: KidsPolicy = {
  ageBand: "9-12",
  maxMaturityRank: 1,
  bedtime: { start: "20:00", end: "06:30" },
  dailyLimitMin: 60,
  blockedTitleIds: ["t1", "t2"],
  watchedTodaySec: 0,
};

const adult = newProfileForm("adult", ["tile-plum", "tile-lapis"], "ar");
const kids = newProfileForm("kids", [], "en");
const withKids = (form: ProfileForm, rules: Partial<KidsRules>): ProfileForm => ({
  ...form,
  kids: form.kids && { ...form.kids, ...rules },
});

test("a new profile takes a colour that is free", () => {
  expect(adult).toMatchObject({ avatarColour: "tile-verdigris", autoplayNext: true, pinLock: false });
  expect(newProfileForm("adult", [], "en").avatarColour).toBe("tile-plum");
  expect(kids).toMatchObject({ avatarColour: "kids", autoplayNext: false, pinLock: true });
});

test("bedtimes and wake times go by half hours", () => {
  expect(halfHours(17, 19)).toEqual(["17:00", "17:30", "18:00", "18:30", "19:00"]);
});

test.each<[string, ProfileForm, Profile | null, string[]]>([
  ["a new lock without a PIN", { ...adult, pinLock: true }, null, ["pin"]],
  ["a kept PIN", formFromProfile(omar, null), omar, []],
  ["half a new PIN", { ...formFromProfile(omar, null), pin: "12" }, omar, ["pin"]],
  ["a kids profile that has no PIN yet", formFromProfile(noor, policy), { ...noor, hasPin: false }, ["pin"]],
  [
    "a night without an end",
    withKids({ ...kids, pin: "1234" }, { bedtimeStart: "07:00" }),
    null,
    ["bedtime"],
  ],
  ["a wake time without a bedtime", { ...kids, pin: "1234" }, null, []],
])("%s has the problems of its form", (_, form, profile, problems) => {
  expect(formProblems(form, profile, NEW)).toEqual(problems);
});

test.each([
  ["   ", NEW],
  ["  Umm   Kulthum ", "Umm Kulthum"],
  ["𝒜".repeat(25), "𝒜".repeat(20)],
])("the name %j is sent as %j", (name, sent) => {
  expect(createBody({ ...adult, name }, NEW)).toMatchObject({ name: sent });
});

test("a new kids profile is sent with its PIN and only the rules that it has", () => {
  const body = createBody({ ...withKids(kids, { dailyLimitMin: 45 }), name: "Noor", pin: "1234" }, NEW);
  expect(body).toEqual({
    name: "Noor",
    kind: "kids",
    avatarColour: "kids",
    language: "en",
    autoplayNext: false,
    pin: "1234",
    kids: { ageBand: "5-8", maxMaturityRank: 1, blockedTitleIds: [], dailyLimitMin: 45 },
  });
  expect(createBody(adult, NEW)).not.toHaveProperty("pin");
});

describe("an edited profile", () => {
  const lockedForm = formFromProfile(omar, null);
  const kidsForm = formFromProfile(noor, policy);
  const asleep = withKids(kidsForm, { bedtimeStart: null });

  test.each<[string, ProfileForm, ProfileForm, object | null]>([
    ["nothing", lockedForm, lockedForm, null],
    ["a lock that goes", lockedForm, { ...lockedForm, pinLock: false }, { pin: null }],
    ["a new PIN", lockedForm, { ...lockedForm, pin: "4321" }, { pin: "4321" }],
    ["a name and a colour", lockedForm, { ...lockedForm, name: "Om" }, { name: "Om" }],
    [
      "another band with the same rank",
      kidsForm,
      { ...kidsForm, kids: kidsForm.kids && withAgeBand(kidsForm.kids, "5-8") },
      { kids: { ageBand: "5-8", maxMaturityRank: 1 } },
    ],
    ["no bedtime any more", kidsForm, asleep, { kids: { bedtime: null } }],
    ["a wake time without a bedtime", asleep, withKids(asleep, { bedtimeEnd: "09:00" }), null],
    [
      "no limit and no blocked title",
      kidsForm,
      withKids(kidsForm, { dailyLimitMin: null, blockedTitleIds: [] }),
      { kids: { dailyLimitMin: null, blockedTitleIds: [] } },
    ],
  ])("sends %s", (_, base, form, body) => {
    expect(patchBody(base, form, NEW)).toEqual(body);
  });

  const alone = formFromProfile(noor, { ...policy, ageBand: "5-8", maxMaturityRank: 0 });
  test.each<[string, ProfileForm, Partial<KidsRules>, Partial<KidsRules>, object | undefined]>([
    [
      "titles that each has blocked or unblocked",
      kidsForm,
      { blockedTitleIds: ["t2", "t4"] },
      { blockedTitleIds: ["t1", "t3"] },
      { blockedTitleIds: ["t3", "t4"] },
    ],
    [
      "a bedtime and a wake time",
      kidsForm,
      { bedtimeStart: "19:00" },
      { bedtimeEnd: "08:00" },
      { bedtime: { start: "19:00", end: "08:00" } },
    ],
    ["the same limit", kidsForm, { dailyLimitMin: 30 }, { dailyLimitMin: 30 }, undefined],
    [
      "a lower band and a higher rank",
      alone,
      { ageBand: "0-4" },
      { maxMaturityRank: 1 },
      { ageBand: "0-4", maxMaturityRank: 0 },
    ],
  ])("keeps what another parent has changed meanwhile: %s", (_, base, own, others, sent) => {
    const newest = { ...defaultKids(), ...base.kids, ...others };
    expect(patchBodyOver(newest, base, withKids(base, own), NEW)).toEqual(sent ? { kids: sent } : null);
  });
});
