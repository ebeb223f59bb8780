import { expect, test } from "vitest";
import { capabilityOfPath } from "./capabilities";

test.each([
  ["/auth/code", "signIn"],
  ["/author", undefined],
  ["/search?q=a", "search"],
  ["/me/recent-searches", "search"],
  ["/me/rows/continue?profile=1", "sync"],
  ["/me/my-list/t1", "sync"],
  ["/me/profiles", "account"],
  ["/me", "account"],
  ["/me-too", undefined],
  ["/playback/sessions/1", "playbackStart"],
  ["/entitlements", "purchase"],
  ["/live/now", "liveState"],
  ["/screens/home?platform=android", "content"],
  ["/config", undefined],
  ["/status", undefined],
  ["/consent", undefined],
])("%s belongs to %s", (path, feature) => {
  expect(capabilityOfPath(path)).toBe(feature);
});
