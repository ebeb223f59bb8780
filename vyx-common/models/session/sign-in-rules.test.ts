import { describe, expect, it } from "vitest";
import { completePendingIntent, requireAuth } from "../../unused/session/stored-intent";
import type { Me, Profile } from "../service";
import { accountReady, type SignInAction, signInNeeded } from "./sign-in-rules";

const profile = { id: "p1" } as Profile;
const me: Me = { signedIn: true, profiles: [profile], activeProfile: profile };

describe("signInNeeded", () => {
  it.each<[SignInAction, boolean]>([
    ["myList", true],
    ["reminder", true],
    ["play", false],
    [{ open: "MyStuff" }, true],
    [{ open: "Title" }, false],
    [{ play: { needsEntitlement: true } }, true],
    [{ play: { needsEntitlement: false } }, false],
  ])("%o without an account: %s", (action, needed) => {
    expect(signInNeeded(action, null)).toBe(needed);
    expect(signInNeeded(action, me)).toBe(false);
  });
});

it("calls an account ready with a profile that is its own", () => {
  expect(accountReady(me, profile, [profile])).toBe(true);
  expect(accountReady(me, null, [profile])).toBe(false);
  expect(accountReady(me, profile, [])).toBe(false);
  expect(accountReady({ ...me, signedIn: false }, profile, [profile])).toBe(false);
});

it("keeps what a guest wanted and gives it once the account turns ready", async () => {
  const kept: unknown[] = [];
  const intents = {
    save: async (...intent: unknown[]) => void kept.push(intent),
    consume: async () => kept.pop() !== undefined,
  };
  const opened: string[] = [];
  const open = () => void opened.push("SignIn");
  expect(await requireAuth(intents, "like", me, open)).toBe(true);
  expect(await requireAuth(intents, "like", null, open, { targetId: "t1" })).toBe(false);
  expect([kept, opened]).toEqual([[["like", "t1", undefined]], ["SignIn"]]);

  const gate = { ready: false };
  const turns = [];
  for (const ready of [false, true, true])
    turns.push(await completePendingIntent(intents, gate, ready, "like"));
  expect(turns).toEqual([false, true, false]);
});
