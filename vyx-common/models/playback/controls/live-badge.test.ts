import { describe, expect, it } from "vitest";
import { createFakeTimers } from "../../memory-ports";
import { createLiveBadge, LIVE_BADGE_MS } from "./live-badge";

const ON = { live: true, controls: true };
const BARE = { live: true, controls: false };

function setUp() {
  const timers = createFakeTimers();
  const shown: boolean[] = [];
  return { timers, shown, badge: createLiveBadge(timers, (next) => shown.push(next)) };
}

describe("live badge", () => {
  it("shows when live begins and for five seconds only", () => {
    const { timers, shown, badge } = setUp();
    badge.update(BARE);
    timers.advance(LIVE_BADGE_MS - 1);
    badge.update(BARE);
    expect(shown).toEqual([true]);
    timers.advance(1);
    expect(shown).toEqual([true, false]);
  });

  it("comes and goes with the controls", () => {
    const { timers, shown, badge } = setUp();
    badge.update(ON);
    timers.advance(2000);
    badge.update(BARE);
    expect(shown).toEqual([true, false]);
    badge.update(ON);
    timers.advance(LIVE_BADGE_MS);
    expect(shown).toEqual([true, false, true, false]);
  });

  it("starts its time again on going live, and only while live", () => {
    const { timers, shown, badge } = setUp();
    badge.goLive();
    expect(shown).toEqual([]);
    badge.update(BARE);
    timers.advance(LIVE_BADGE_MS - 1);
    badge.goLive();
    timers.advance(LIVE_BADGE_MS - 1);
    expect(shown).toEqual([true]);
    badge.update({ live: false, controls: false });
    expect(shown).toEqual([true, false]);
    expect(timers.pending()).toBe(0);
  });

  it("says nothing once disposed", () => {
    const { timers, shown, badge } = setUp();
    badge.update(ON);
    badge.dispose();
    timers.advance(LIVE_BADGE_MS);
    expect(shown).toEqual([true]);
  });
});
