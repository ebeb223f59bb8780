import "../../brand/pandovira";
import { describe, expect, it } from "vitest";
import { translator } from "../../i18n";
import type { Profile } from "../service";
import { profileNoteKey, reminderMeta } from "./account-labels";
import {
  ACCOUNT_QUALITIES,
  ACCOUNT_SUBTITLE_SIZES,
  applyPreferences,
  NOTIFY_COPY,
  NOTIFY_KEYS,
} from "./account-options";
import type { SignedInDevice } from "./account-records";
import { sectionsFor } from "./account-sections";
import { deviceMeta, deviceRowId, devicesView, PLATFORM_KEY } from "./devices";

const t = translator("en");

describe("sections", () => {
  const off = { notifications: false, appSettings: false };
  it.each([
    ["adult", {}, "profiles mylist notifications reminders settings playback devices help signout"],
    ["adult", off, "profiles mylist devices help signout"],
    ["kids", {}, "profiles mylist kids settings help"],
    ["kids", off, "profiles mylist kids help"],
  ] as const)("of %s profiles with %o", (kind, groups, sections) => {
    expect(sectionsFor({ kind }, groups).join(" ")).toBe(sections);
    if (kind === "adult") expect(sectionsFor(null, groups).join(" ")).toBe(sections);
  });
});

describe("devices", () => {
  const device = (lastSeen: string, platform = "tv") =>
    ({ id: "d", name: "Den", platform, lastSeen }) as SignedInDevice;
  // 01:00 in the brand's zone.
  const now = new Date("2026-03-09T21:00:00Z");

  it.each([
    [device("2026-03-09T20:30:00Z"), "TV · Today 00:30"],
    [device("2026-03-09T19:59:00Z"), "TV · Mon 9 Mar"],
    [device("never"), "TV"],
    [device("2026-03-09T20:30:00Z", "watch"), "Today 00:30"],
  ])("are described by when they were seen", (seen, meta) => {
    expect(deviceMeta(seen, t, "en", now)).toBe(meta);
  });

  it.each([
    [4, false, { hidden: 0, showMore: false }],
    [5, false, { hidden: 1, showMore: true }],
    [5, true, { hidden: 0, showMore: false }],
  ])("of which there are %i show, opened: %s", (count, expanded, window) => {
    const devices = Array.from({ length: count }, () => device(""));
    const view = devicesView(devices, expanded);
    expect(view).toMatchObject({ ...window, total: count });
    expect(view.visible).toHaveLength(count - window.hidden);
  });

  it("have rows that count from the first", () => {
    expect([0, 1, 2].map(deviceRowId)).toEqual(["device-row-first", "device-row-2", "device-row-3"]);
  });
});

it.each(
  Object.entries({ ACCOUNT_QUALITIES, ACCOUNT_SUBTITLE_SIZES, NOTIFY_COPY, NOTIFY_KEYS, PLATFORM_KEY }),
)("no caller can change %s for the others", (_, table) => {
  for (const part of [table, ...Object.values(table)]) expect(Object.isFrozen(part)).toBe(true);
});

it("changes only the preferences that are named", () => {
  const preferences = {
    quality: "high",
    downloadsWifiOnly: false,
    notifications: { offers: false, reminders: true },
  } as const;
  expect(applyPreferences(preferences, { notifications: { offers: true } })).toEqual({
    ...preferences,
    notifications: { offers: true, reminders: true },
  });
});

it("tells the account's first adult from the others", () => {
  const [kid, main, other] = ["kids", "adult", "adult"].map(
    (kind, id) => ({ id: `p${id}`, kind }) as Profile,
  );
  const profiles = [kid, main, other] as Profile[];
  expect(profiles.map((profile) => profileNoteKey(profile, profiles))).toEqual([
    "account.noteKids",
    "account.noteMain",
    "account.noteProfile",
  ]);
});

it("says on which channel and when a reminder's programme is", () => {
  const reminder = { channel: { name: "Marina" }, start: "2026-03-09T20:30:00Z" };
  expect(reminderMeta(reminder, "en")).toBe("Marina · Tue 10 Mar 00:30");
});
