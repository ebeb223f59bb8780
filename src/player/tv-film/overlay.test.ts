import { expect, it, vi } from "vitest";
import { createFakeTimers } from "vyx-common/models/memory-ports";
import { createOverlay as createPlainOverlay, OVERLAY_HIDE_MS, timerHost } from "vyx-common/tv";
import { createOverlay } from "./overlay";

function setUp(create = createOverlay) {
  const timers = createFakeTimers();
  const changed = vi.fn();
  const overlay = create(timerHost(timers), changed);
  overlay.hold(false);
  return { timers, changed, overlay, isVisible: () => overlay.state().visible };
}

it("goes some time after the last key, and not while it is held", () => {
  const { timers, overlay, isVisible } = setUp();
  timers.advance(OVERLAY_HIDE_MS - 1);
  overlay.key("focusLeft");
  timers.advance(OVERLAY_HIDE_MS - 1);
  expect(isVisible()).toBe(true);
  overlay.hold(true);
  timers.advance(2 * OVERLAY_HIDE_MS);
  expect(isVisible()).toBe(true);
  overlay.hold(false);
  timers.advance(OVERLAY_HIDE_MS);
  expect(isVisible()).toBe(false);
});

it("stays while the scrubber has focus", () => {
  const { timers, overlay, isVisible } = setUp();
  overlay.focused("scrubber");
  overlay.key("focusRight");
  timers.advance(2 * OVERLAY_HIDE_MS);
  expect(isVisible()).toBe(true);
  overlay.focused("seekBack");
  timers.advance(OVERLAY_HIDE_MS);
  expect([isVisible(), overlay.state().focus]).toEqual([false, "seekBack"]);
});

it("lets a key that brings it back act where that is safe", () => {
  const { overlay, isVisible } = setUp();
  expect([overlay.key("back"), isVisible()]).toEqual([null, false]);
  expect([overlay.key("back"), isVisible()]).toEqual(["back", false]);
  const woken = (["focusLeft", "seekForward", "select", "channelUp"] as const).map((key) => {
    overlay.hide();
    return overlay.key(key);
  });
  expect(woken).toEqual([null, "seekForward", "playPause", null]);
  overlay.hide();
  expect([overlay.key("select", true), isVisible(), overlay.state().shown]).toEqual([null, true, 6]);
});

it("changes nothing once it is disposed of", () => {
  const { timers, overlay, changed } = setUp();
  overlay.dispose();
  changed.mockClear();
  timers.advance(OVERLAY_HIDE_MS);
  expect([overlay.key("focusLeft"), changed.mock.calls.length]).toEqual(["focusLeft", 0]);
});

it("leaves Back and the scrubber alone in its plain form", () => {
  const { timers, overlay, isVisible } = setUp((host, change) => ({
    ...createPlainOverlay(host, change),
    hide() {},
    show() {},
  }));
  overlay.focused("scrubber");
  timers.advance(OVERLAY_HIDE_MS - 1);
  expect([overlay.key("back"), isVisible()]).toEqual(["back", true]);
  timers.advance(OVERLAY_HIDE_MS);
  expect(isVisible()).toBe(false);
  expect([overlay.key("back"), isVisible()]).toEqual(["back", true]);
});
