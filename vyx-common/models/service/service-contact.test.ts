import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { HttpResponse } from "./http";
import {
  createServiceContact,
  OVERDUE_MS,
  REFRESH_PATH,
  SILENCE_MS,
  SLOW_SILENCE_MS,
} from "./service-contact";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Requests that end when the test says so. */
function setUp() {
  const contact = createServiceContact();
  const waiting: { respond(): void; fail(): void }[] = [];
  const fetch = contact.follow(
    () =>
      new Promise((resolve, reject) => {
        waiting.push({
          respond: () => resolve({ status: 503 } as HttpResponse),
          fail: () => reject(new TypeError("Network request failed")),
        });
      }),
  );
  function request(signal?: AbortSignal, path = "/") {
    fetch(path, { ...(signal && { signal }) }).catch(() => {});
    const sent = waiting.at(-1);
    if (!sent) throw new Error("Nothing was sent");
    return sent;
  }
  return { contact, request };
}

it("is lost when nothing at all is heard while a response is awaited", async () => {
  const { contact, request } = setUp();
  const changed = vi.fn();
  contact.subscribe(changed);
  const late = request();
  await vi.advanceTimersByTimeAsync(SILENCE_MS - 1);
  expect(contact.isLost()).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(contact.isLost()).toBe(true);
  late.respond();
  await vi.advanceTimersByTimeAsync(0);
  expect([contact.isLost(), changed.mock.calls.length]).toEqual([false, 2]);

  // From then on, the service is known to be that slow.
  request();
  await vi.advanceTimersByTimeAsync(SLOW_SILENCE_MS - 1);
  expect(contact.isLost()).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(contact.isLost()).toBe(true);
});

it("holds while other requests get a response, whatever it is", async () => {
  const { contact, request } = setUp();
  const silent = request();
  await vi.advanceTimersByTimeAsync(1000);
  request().respond();
  await vi.advanceTimersByTimeAsync(60_000);
  silent.fail();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(false);
});

it("is lost at once when a connection fails, but not when a request is cancelled", async () => {
  const { contact, request } = setUp();
  const controller = new AbortController();
  const cancelled = request(controller.signal);
  controller.abort();
  cancelled.fail();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(false);

  const earlier = request();
  request().fail();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(true);
  contact.forget();
  earlier.fail();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(false);
});

it("is lost while the session isn't renewed, for then nothing else is served", async () => {
  const { contact, request } = setUp();
  request(undefined, REFRESH_PATH).respond();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(true);
});

it("tells again and again that a response is overdue, until it is there", async () => {
  const { contact, request } = setUp();
  const overdue = vi.fn();
  contact.onOverdue(overdue);
  const late = request();
  await vi.advanceTimersByTimeAsync(2 * OVERDUE_MS);
  late.respond();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([overdue.mock.calls.length, vi.getTimerCount()]).toEqual([2, 0]);
});
