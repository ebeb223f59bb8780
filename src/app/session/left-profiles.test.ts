import { beforeEach, expect, it, vi } from "vitest";
import { type Me, meRule } from "vyx-common/models/service";
import type { SessionState } from "vyx-common/models/session";
import { readValue } from "vyx-common/models/values";
import { followLeftProfiles } from "./left-profiles";

const profile = (id: string) => ({ id, name: id, kind: "adult" });
const read = (account: object) => readValue(meRule, { signedIn: true, ...account }) as Me;
const account = (...ids: string[]) => read({ profiles: ids.map(profile) });
const withGap = read({ profiles: [profile("b"), null] });
const withoutList = read({ activeProfile: profile("b") });

const { world } = vi.hoisted(() => ({
  world: { cached: undefined as unknown, tell: (_: Partial<SessionState>) => {} },
}));
vi.mock("../startup-cache", () => ({ appCache: { peekStartupCache: () => world.cached } }));
vi.mock("./session-provider", () => ({
  followSession(follower: (session: Partial<SessionState>) => void) {
    world.tell = follower;
    follower({ known: false, me: null });
  },
}));

beforeEach(() => {
  localStorage.clear();
});

/** "restart" begins the next run; a text is who has ended the session. */
type Event = Me | "server" | "viewer" | "restart";

it.each<{ who: string; events: Event[]; left: [string[], string][] }>([
  { who: "signed out", events: [account("a", "b"), "viewer", "viewer"], left: [[["a", "b"], "signed out"]] },
  { who: "expired", events: [account("a"), "server", "restart", account("a")], left: [[["a"], "expired"]] },
  { who: "deleted", events: [account("a", "b"), account("b")], left: [[["a"], "deleted"]] },
  {
    who: "deleted elsewhere while nobody was signed in",
    events: [account("a", "b"), "viewer", "restart", account("b", "c")],
    left: [
      [["a", "b"], "signed out"],
      [["a"], "deleted"],
    ],
  },
  {
    who: "replaced by another account",
    events: [account("a"), "server", "restart", account("c")],
    left: [
      [["a"], "expired"],
      [["a"], "signed out"],
    ],
  },
  { who: "still there", events: [account("a"), "restart", account("a", "b")], left: [] },
  {
    who: "signed out, not those that a response lacks",
    events: [account("a", "b"), withGap, withoutList, "viewer"],
    left: [[["b", "a"], "signed out"]],
  },
  {
    who: "signed out, of whom no response could be read whole",
    events: [account("a"), "server", "restart", withoutList, withGap, "viewer"],
    left: [
      [["a"], "expired"],
      [["a"], "signed out"],
      [["b"], "signed out"],
    ],
  },
])("names the profiles that are $who", async ({ events, left }) => {
  const seen = vi.fn();
  world.cached = undefined;
  await followLeftProfiles(seen);
  for (const event of events) {
    if (event === "restart") {
      await followLeftProfiles(seen);
    } else if (typeof event === "string") {
      world.cached = undefined;
      world.tell({ known: true, me: null, endedBy: event });
    } else {
      world.cached = event;
      world.tell({ known: true, me: event, endedBy: null });
    }
  }
  expect(seen.mock.calls).toEqual(left);
});

it("names those who were signed out when the last run ended before it could", async () => {
  const seen = vi.fn();
  await followLeftProfiles(seen);
  world.tell({ known: true, me: account("a"), endedBy: null });
  world.cached = account("a");
  await followLeftProfiles(seen);
  world.tell({ known: true, me: null, endedBy: null });
  expect(seen.mock.calls).toEqual([[["a"], "signed out"]]);
});
