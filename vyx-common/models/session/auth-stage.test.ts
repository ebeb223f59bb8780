import { describe, expect, it } from "vitest";
import type { AuthStage } from "../navigation";
import { ApiError, type Me, meRule, type Profile } from "../service";
import { readValue } from "../values";
import { authStage, type PendingAccount } from "./auth-stage";
import { createGuestPlace } from "./guest-place";
import {
  launchState,
  meAfterSelect,
  meOutcome,
  restoreState,
  retryDelayMs,
  UNKNOWN_SESSION,
} from "./me-state";
import { type NavigatorGate, nextGate } from "./navigator-gate";

const profile = { id: "p1", name: "Sara", kind: "adult" } as Profile;
const account = (profiles: Profile[], activeProfile: Profile | null): Me => ({
  signedIn: true,
  profiles,
  activeProfile,
});
const ready = account([profile], profile);

describe("authStage", () => {
  it.each<
    [stage: AuthStage, me: Me | null, more?: { known?: false; guestMode?: false; pending?: PendingAccount }]
  >([
    ["unknown", ready, { known: false }],
    ["guest", null],
    ["signed-out", null, { guestMode: false }],
    ["guest", { ...ready, signedIn: false }],
    ["passkey", ready, { pending: { passkey: true } }],
    ["first-profile", ready, { pending: {} }],
    ["first-profile", account([], null)],
    ["home", ready],
    ["whos-watching", account([profile], null)],
    ["whos-watching", account([profile], { ...profile, id: "p2" })],
  ])("%s", (stage, me, more) => {
    expect(authStage({ known: true, guestMode: true, me, ...more })).toBe(stage);
  });

  it("takes an account that names no profiles for one without any", () => {
    const bare = readValue(meRule, { signedIn: true }) as Me;
    const answered = restoreState(UNKNOWN_SESSION, meOutcome({ me: bare }));
    for (const me of [launchState(bare).me, answered.me, meAfterSelect(bare)]) {
      expect(authStage({ known: true, guestMode: true, me })).toBe("first-profile");
    }
  });
});

describe("nextGate", () => {
  it("rebuilds the navigator when a session ends, and around the signed-out side", () => {
    const steps: [stage: AuthStage, key: string, epoch: number][] = [
      ["unknown", "pending", 0],
      ["guest", "app-0", 0],
      ["home", "app-0", 0],
      ["unknown", "app-0", 0],
      ["home", "app-0", 0],
      ["guest", "app-1", 1],
      ["signed-out", "signed-out", 1],
      ["first-profile", "app-1", 1],
      ["home", "app-1", 1],
    ];
    let gate: NavigatorGate | null = null;
    for (const [stage, key, epoch] of steps) {
      gate = nextGate(gate, stage);
      expect(gate).toEqual({ key, epoch, stage });
      expect(nextGate(gate, stage)).toEqual(gate);
    }
    expect(nextGate(gate, "home")).toBe(gate);
  });
});

describe("the guest's place", () => {
  const routes = (...names: string[]) => names.map((name) => ({ name }));
  const home = { index: 0, routes: routes("Tabs") };

  it.each([
    { saved: ["Tabs", "Title", "SignIn"], back: { index: 1, routes: routes("Tabs", "Title") } },
    { saved: ["Title", "Tabs"], back: home },
    { saved: ["SignIn", "Verify"], back: home },
  ])("$saved comes back once", ({ saved, back }) => {
    const place = createGuestPlace({ clear: async () => {} });
    place.save({ routes: routes(...saved) });
    expect(place.homeReset()).toEqual(back);
    expect(place.homeReset()).toEqual(home);
  });

  it("is forgotten together with what the guest wanted", async () => {
    let cleared = false;
    const place = createGuestPlace({
      clear: async () => {
        cleared = true;
      },
    });
    place.save({ routes: routes("Tabs", "Title") });
    await place.clear();
    expect([cleared, place.homeReset()]).toEqual([true, home]);
  });
});

describe("outcomes of asking for the account", () => {
  it.each([
    [{ me: ready }, "signed-in"],
    [{ me: { ...ready, signedIn: false } }, "signed-out"],
    [{ error: new ApiError(401, "AUTH_REQUIRED") }, "signed-out"],
    [{ error: new ApiError(403, "INTERNAL") }, "retry"],
    [{ error: new SyntaxError() }, "retry"],
  ])("%o is %s", (result, kind) => {
    expect(meOutcome(result).kind).toBe(kind);
  });

  it("make an unknown viewer a guest while the service fails", () => {
    expect(restoreState(UNKNOWN_SESSION, { kind: "retry" })).toEqual({
      me: null,
      known: true,
      answered: false,
    });
  });

  it("are asked for again after 2 s to 30 s", () => {
    expect([-1, 0, 2, 4, 99].map(retryDelayMs)).toEqual([2000, 2000, 8000, 30_000, 30_000]);
  });
});
