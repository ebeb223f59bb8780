import { expect, test } from "vitest";
import { unavailableModel } from "./unavailable-model";

const down = {
  state: "unavailable",
  reason: "service-unavailable",
  messageKey: "unavailable.search",
} as const;
const offline = { state: "unavailable", reason: "no-internet", messageKey: "state.offline.title" } as const;

test("a screen's own text gives way to a missing connection", () => {
  expect(unavailableModel("search", { state: "available" })).toBeNull();
  expect(unavailableModel("search", down)).toMatchObject({
    testID: "unavailable-search",
    retryID: "unavailable-search-retry",
    messageKey: "unavailable.search",
    icon: "info",
  });
  expect(unavailableModel("search", down, "unavailable.generic")?.messageKey).toBe("unavailable.generic");
  expect(unavailableModel("search", offline, "unavailable.generic")).toMatchObject({
    messageKey: "state.offline.title",
    icon: "offline",
  });
});
