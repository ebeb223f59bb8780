import { act } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { initOnlineReporting, reportNetwork } from "../../app/online-reporting";
import { byTestID, draw, tap } from "../../testing/render";
import { Unavailable } from "./unavailable";

const getStatus = vi.hoisted(() => vi.fn(async () => ({ capabilities: {} as Record<string, string> })));
vi.mock("../../api/client", async () => {
  const { createServiceContact } = await import("vyx-common/models/service");
  const serviceContact = createServiceContact();
  return { getStatus, retryNow: () => {}, serviceContact, setNetworkReporter: () => {} };
});

const answer = (search: "up" | "down") => getStatus.mockResolvedValue({ capabilities: { search } });
const searchFails = () => reportNetwork(true, { method: "GET", path: "/search", status: 503 });
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const announcements = () => document.querySelector("[data-announcements]")?.textContent;

afterEach(() => vi.useRealTimers());

test("a retry is told, runs once, and leads back when it helped", async () => {
  vi.useFakeTimers();
  initOnlineReporting();
  const onBack = vi.fn();
  const { unmount } = await draw(<Unavailable cap="search" onBack={onBack} />);
  expect(byTestID("unavailable-search")).toBeNull();

  await act(async () => searchFails());
  expect(byTestID("unavailable-search-message")?.textContent).toMatch(/^Search isn't available/);

  answer("down");
  await tap("unavailable-search-retry");
  await tap("unavailable-search-retry");
  expect(getStatus).toHaveBeenCalledTimes(1);
  expect(announcements()).toBe("Trying again");
  expect(byTestID("unavailable-search-retry")?.getAttribute("aria-label")).toBe("Trying again");
  await wait(500);
  expect(onBack).not.toHaveBeenCalled();

  answer("up");
  await tap("unavailable-search-retry");
  await wait(499);
  expect(byTestID("unavailable-search")).not.toBeNull();
  await wait(1);
  expect(byTestID("unavailable-search")).toBeNull();
  expect(onBack).toHaveBeenCalledTimes(1);
  await unmount();
});
