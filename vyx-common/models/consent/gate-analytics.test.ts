import { expect, it } from "vitest";
import type { AnalyticsPort } from "../ports";
import { gateAnalytics } from "./gate-analytics";

function gated() {
  const calls: unknown[][] = [];
  const consent = { allowed: false, analyticsAllowed: () => consent.allowed };
  const client: AnalyticsPort = {
    identify: (...args) => calls.push(["identify", ...args]),
    capture: (...args) => calls.push(["capture", ...args]),
    reset: () => calls.push(["reset"]),
  };
  const passed = () => calls.splice(0);
  return { analytics: gateAnalytics(client, consent), consent, passed };
}

it("loses events without consent, and tells who it is before the first one with it", () => {
  const { analytics, consent, passed } = gated();
  analytics.identify("early");
  analytics.identify("viewer");
  analytics.capture("lost");
  expect(passed()).toEqual([]);

  consent.allowed = true;
  analytics.capture("player_start", { at: 1 });
  analytics.capture("player_end");
  expect(passed()).toEqual([
    ["identify", "viewer"],
    ["capture", "player_start", { at: 1 }],
    ["capture", "player_end"],
  ]);

  consent.allowed = false;
  analytics.capture("lost");
  consent.allowed = true;
  analytics.capture("back");
  expect(passed()).toEqual([["capture", "back"]]);
});

it("resets at once when the client has something to forget", () => {
  const { analytics, consent, passed } = gated();
  consent.allowed = true;
  analytics.identify("viewer");
  consent.allowed = false;
  analytics.reset();
  analytics.reset();
  expect(passed()).toEqual([["identify", "viewer"], ["reset"]]);
});

it("holds a reset back until something may pass", () => {
  const { analytics, consent, passed } = gated();
  analytics.identify("forgotten");
  analytics.reset();
  expect(passed()).toEqual([]);
  consent.allowed = true;
  analytics.identify("viewer");
  analytics.capture("event");
  expect(passed()).toEqual([["reset"], ["identify", "viewer"], ["capture", "event"]]);
});
