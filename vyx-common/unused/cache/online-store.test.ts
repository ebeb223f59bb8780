import { expect, test, vi } from "vitest";
import { createOnlineStore } from "./online-store";

test("offline listeners hear changes, not repeats", () => {
  const online = createOnlineStore();
  const listener = vi.fn();
  online.subscribeOffline(listener);
  online.reportNetwork(false);
  online.reportNetwork(false);
  expect([online.isOffline(), listener.mock.calls.length]).toEqual([true, 1]);
  online.reportNetwork(true);
  expect([online.isOffline(), listener.mock.calls.length]).toEqual([false, 2]);
});
