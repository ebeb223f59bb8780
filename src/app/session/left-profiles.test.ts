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
  world.cached = undefined;
});

it.each([
  { who: "signed out", cached: undefined, sessions: [account("a", "b"), null], left: [["a", "b"]] },
  { who: "deleted", cached: undefined, sessions: [account("a", "b"), account("b")], left: [["a"]] },
  { who: "signed out in an earlier run", cached: account("a"), sessions: [null, null], left: [["a"]] },
  { who: "still there", cached: account("a"), sessions: [account("a", "b")], left: [] },
  {
    who: "signed out, not those that a response lacks",
    cached: account("a", "b"),
    sessions: [withGap, withoutList, null],
    left: [["b", "a"]],
  },
])("names the profiles that are $who", ({ cached, sessions, left }) => {
  world.cached = cached;
  const seen = vi.fn();
  followLeftProfiles(seen);
  for (const me of sessions) world.tell({ known: true, me });
  expect(seen.mock.calls.map(([ids]) => ids)).toEqual(left);
});
