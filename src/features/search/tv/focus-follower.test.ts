import { describe, expect, it, vi } from "vitest";
import { createFocusFollower, FIELD_RETURN_MS } from "./focus-follower";

/** A page that writes down where it is sent to. */
function follow() {
  const asked: string[] = [];
  const waiting: { ms: number; act: () => void }[] = [];
  const world = { inSideNav: false };
  const ask = (place: string) => {
    asked.push(place);
    return () => {};
  };
  const follower = createFocusFollower({
    focusField: () => ask("field"),
    focusResult: (index) => ask(`result ${index}`),
    isElsewhere: () => world.inSideNav,
    after(ms, act) {
      waiting.push({ ms, act });
      return vi.fn();
    },
  });
  const pass = (passed: number) => {
    for (const { ms, act } of waiting.splice(0)) if (ms <= passed) act();
  };
  return { follower, asked, world, pass };
}

describe("focus", () => {
  it("goes from a closed keyboard to the results, now or when they come", () => {
    const { follower, asked } = follow();
    follower.keyboardOpened();
    follower.keyboardClosed();
    follower.resultsChanged(3);
    expect(asked).toEqual(["field", "result 0"]);
  });

  it("isn't called back by results once it has left the field", () => {
    const { follower, asked, world, pass } = follow();
    follower.keyboardOpened();
    follower.keyboardClosed();
    world.inSideNav = true;
    follower.fieldBlurred();
    pass(FIELD_RETURN_MS);
    world.inSideNav = false;
    follower.resultsChanged(3);
    expect(asked).toEqual(["field"]);
  });

  it("isn't called back to a page that was left", () => {
    const { follower, asked } = follow();
    follower.cardFocused("result", 7);
    follower.left();
    follower.resultsChanged(0);
    expect([asked, follower.back()]).toEqual([[], false]);
  });

  it("moves between cards without leaving the grid", () => {
    const { follower, asked, pass } = follow();
    follower.cardFocused("result", 1);
    follower.cardBlurred();
    follower.cardFocused("result", 2);
    pass(FIELD_RETURN_MS);
    expect([follower.back(), asked]).toEqual([true, ["field"]]);
    expect(follower.back()).toBe(false);
  });
});
