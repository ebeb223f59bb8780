import { describe, expect, it, vi } from "vitest";
import { createFocusFollower, FIELD_RETURN_MS } from "./focus-follower";

/** A page that writes down where it is sent to. */
function follow() {
  const requested: string[] = [];
  const waiting: { ms: number; act: () => void }[] = [];
  const world = { inSideNav: false };
  const request = (place: string) => {
    requested.push(place);
    return () => {};
  };
  const follower = createFocusFollower({
    focusField: () => request("field"),
    focusResult: (index) => request(`result ${index}`),
    isElsewhere: () => world.inSideNav,
    after(ms, act) {
      waiting.push({ ms, act });
      return vi.fn();
    },
  });
  const pass = (passed: number) => {
    for (const { ms, act } of waiting.splice(0)) if (ms <= passed) act();
  };
  return { follower, requested, world, pass };
}

describe("focus", () => {
  it("goes from a closed keyboard to the results, now or when they come", () => {
    const { follower, requested } = follow();
    follower.keyboardOpened();
    follower.keyboardClosed();
    follower.resultsChanged(3);
    expect(requested).toEqual(["field", "result 0"]);
  });

  it("isn't called back by results once it has left the field", () => {
    const { follower, requested, world, pass } = follow();
    follower.keyboardOpened();
    follower.keyboardClosed();
    world.inSideNav = true;
    follower.fieldBlurred();
    pass(FIELD_RETURN_MS);
    world.inSideNav = false;
    follower.resultsChanged(3);
    expect(requested).toEqual(["field"]);
  });

  it("isn't called back to a page that was left", () => {
    const { follower, requested } = follow();
    follower.cardFocused("result", 7);
    follower.left();
    follower.resultsChanged(0);
    expect([requested, follower.back()]).toEqual([[], false]);
  });

  it("moves between cards without leaving the grid", () => {
    const { follower, requested, pass } = follow();
    follower.cardFocused("result", 1);
    follower.cardBlurred();
    follower.cardFocused("result", 2);
    pass(FIELD_RETURN_MS);
    expect([follower.back(), requested]).toEqual([true, ["field"]]);
    expect(follower.back()).toBe(false);
  });
});
