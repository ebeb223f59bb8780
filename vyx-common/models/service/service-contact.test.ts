import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { HttpResponse } from "./http";
import { createServiceContact, DOUBT_MS, REFRESH_PATH, SILENCE_MS, SLOW_SILENCE_MS } from "./service-contact";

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

it.each([true, false])(
  "leaves it to the request that follows a silence whether it is lost: gets a response %s",
  async (isServed) => {
    const { contact, request } = setUp();
    request();
    await vi.advanceTimersByTimeAsync(DOUBT_MS);
    const check = request();
    request();
    await vi.advanceTimersByTimeAsync(SILENCE_MS - 1);
    expect(contact.isLost()).toBe(false);
    if (isServed) check.respond();
    await vi.advanceTimersByTimeAsync(1);
    expect(contact.isLost()).toBe(!isServed);
  },
);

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

it("is lost when two connections fail, one after the other", async () => {
  const { contact, request } = setUp();
  const doubted = vi.fn();
  contact.onDoubted(doubted);
  const isLostAfter = async (...failing: { fail(): void }[]) => {
    for (const { fail } of failing) fail();
    await vi.advanceTimersByTimeAsync(0);
    return contact.isLost();
  };
  const controller = new AbortController();
  const cancelled = request(controller.signal);
  controller.abort();
  expect(await isLostAfter(cancelled)).toBe(false);
  expect(doubted).not.toHaveBeenCalled();

  expect(await isLostAfter(request(), request())).toBe(false);
  expect(doubted).toHaveBeenCalled();
  request().respond();
  await vi.advanceTimersByTimeAsync(0);
  expect(await isLostAfter(request())).toBe(false);
  const earlier = request();
  expect(await isLostAfter(request())).toBe(true);
  contact.forget();
  expect(await isLostAfter(earlier)).toBe(false);
});

it("isn't found again by a renewal that may have failed", async () => {
  const { contact, request } = setUp();
  contact.lose();
  request(undefined, REFRESH_PATH).respond();
  await vi.advanceTimersByTimeAsync(0);
  expect(contact.isLost()).toBe(true);
});

it("is in doubt again and again while nothing is heard, until the response is there", async () => {
  const { contact, request } = setUp();
  const doubted = vi.fn();
  contact.onDoubted(doubted);
  const late = request();
  await vi.advanceTimersByTimeAsync(2 * DOUBT_MS);
  request().respond();
  await vi.advanceTimersByTimeAsync(DOUBT_MS);
  expect(doubted).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(DOUBT_MS);
  late.respond();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([doubted.mock.calls.length, vi.getTimerCount()]).toEqual([3, 0]);
});
