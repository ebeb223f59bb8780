import { expect, test, vi } from "vitest";
import { createFakeContact, createFakeNetwork, createFakeTimers } from "../memory-ports";
import { SILENCE_MS } from "../service";
import { createAvailability, STATUS_REUSE_MS, type StatusAnswer } from "./availability";
import { CAPABILITIES } from "./capabilities";

const settle = () => new Promise((resolve) => setTimeout(resolve));
const up: StatusAnswer = { capabilities: Object.fromEntries(CAPABILITIES.map((feature) => [feature, "up"])) };

function setUp({ connected = true, check = vi.fn<() => Promise<unknown>>(async () => up) } = {}) {
  const network = createFakeNetwork(connected);
  const timers = createFakeTimers(1_000_000);
  const service = createFakeContact();
  const model = createAvailability({ network, contact: service, clock: timers, timers, check });
  /** Has the service refuse to tell its status. */
  const refuse = async () => {
    await null;
    model.onNetwork(true, { method: "GET", path: "/status", status: 503 });
    throw new Error("503");
  };
  const changed = vi.fn();
  const recovered = vi.fn();
  model.subscribe(changed);
  model.onRecovered(recovered);
  const down = () => CAPABILITIES.filter((feature) => model.capability(feature) === "down");
  return { network, service, timers, model, check, refuse, changed, recovered, down };
}

/** A status check that answers when the test says so. */
function heldCheck() {
  const asked: { answer(value: unknown): void; fail(): void }[] = [];
  const check = vi.fn(
    () =>
      new Promise<unknown>((resolve, reject) => {
        asked.push({ answer: resolve, fail: () => reject(new Error("no answer")) });
      }),
  );
  return { check, asked };
}

test("calls tell which feature is down", () => {
  const { model, changed, down } = setUp();
  model.onNetwork(true, { method: "GET", path: "/me/rows/continue?n=1", status: 503 });
  expect(model.connection()).toBe("online");
  expect(down()).toEqual(["sync"]);
  expect(model.featureState("sync")).toEqual({
    state: "unavailable",
    reason: "service-unavailable",
    messageKey: "unavailable.sync",
  });
  expect(model.featureState("sync")).toBe(model.featureState("sync"));
  expect(model.featureState("content")).toEqual({ state: "available" });

  model.onNetwork(true, { method: "GET", path: "/me/rows/continue", status: 500 });
  expect(down()).toEqual([]);
  expect(changed).toHaveBeenCalledTimes(2);
});

test("without contact the service is gone, unless the device is offline", async () => {
  const { model, service, network, check, changed, recovered, down } = setUp();
  service.lose();
  expect(model.connection()).toBe("service-unavailable");
  expect(model.featureState("content")).toHaveProperty("messageKey", "unavailable.generic");
  expect(check).toHaveBeenCalledTimes(1);

  network.set(false);
  expect(model.featureState("search")).toHaveProperty("messageKey", "state.offline.title");
  network.set(true);
  expect([model.connection(), down(), recovered.mock.calls.length]).toEqual(["online", [], 1]);

  changed.mockClear();
  model.onNetwork(false, { method: "GET", path: "/titles/one" });
  expect(changed).not.toHaveBeenCalled();
});

test("where nobody follows the requests, their outcomes and the status tell of contact", async () => {
  const network = createFakeNetwork(true);
  const check = vi.fn<() => Promise<unknown>>(async () => up);
  const model = createAvailability({ network, check });
  const search = { method: "GET", path: "/search" };
  const connection = async () => {
    await settle();
    return model.connection();
  };
  check.mockRejectedValueOnce(new Error("no answer"));
  model.onNetwork(false, search);
  expect(await connection()).toBe("service-unavailable");
  expect(model.featureState("search")).toHaveProperty("messageKey", "unavailable.search");
  model.onNetwork(true, { ...search, status: 200 });
  expect(await connection()).toBe("online");

  check.mockRejectedValue(new Error("no answer"));
  model.retry("search");
  expect(await connection()).toBe("service-unavailable");
  check.mockResolvedValue(up);
  model.retry("search");
  expect(await connection()).toBe("online");

  network.set(false);
  model.onNetwork(false, search);
  network.set(true);
  expect(await connection()).toBe("online");
});

test("a doubt has the status checked, however lately it was", async () => {
  const { check, asked } = heldCheck();
  const { model, service } = setUp({ check });
  model.noteTransition();
  service.doubt();
  expect(check).toHaveBeenCalledTimes(1);
  asked[0]?.answer(up);
  await settle();
  service.doubt();
  expect(check).toHaveBeenCalledTimes(2);
});

test("a status that is late, broken or missing says nothing, and holds nobody up", async () => {
  const { check, asked } = heldCheck();
  const { model, timers, down } = setUp({ check });
  const then = vi.fn();
  for (const end of [() => asked[0]?.fail(), () => asked[1]?.answer({}), () => timers.advance(SILENCE_MS)]) {
    then.mockClear();
    model.beforeAction("search", then);
    end();
    await settle();
    expect(then).toHaveBeenCalledWith({ state: "available" });
    timers.advance(STATUS_REUSE_MS);
  }
  asked[2]?.answer({ capabilities: { search: "down" } });
  await settle();
  expect(down()).toEqual(["search"]);
});

test("transitions ask for the status at most every 5 s", async () => {
  const { model, timers, check, network } = setUp();
  for (const [waitMs, checks] of [
    [0, 1],
    [3000, 1],
    [3000, 2],
  ] as const) {
    timers.advance(waitMs);
    model.noteTransition();
    await settle();
    expect(check).toHaveBeenCalledTimes(checks);
  }
  network.set(false);
  network.set(true);
  model.noteTransition();
  expect(check).toHaveBeenCalledTimes(3);
});

test("a status answer marks what it names, a refused one everything", async () => {
  const { model, timers, check, refuse, down } = setUp();
  check.mockResolvedValueOnce({ capabilities: { search: "down", sync: "odd" } });
  model.noteTransition();
  await settle();
  expect(down()).toEqual(["search"]);
  expect(model.capability("sync")).toBe("unknown");

  check.mockImplementationOnce(refuse);
  timers.advance(5000);
  model.noteTransition();
  await settle();
  expect(down()).toEqual(CAPABILITIES);
});

test("a late status answer doesn't undo what a newer call told", async () => {
  const { check, asked } = heldCheck();
  const { model, down } = setUp({ check });
  model.noteTransition();
  model.onNetwork(true, { method: "GET", path: "/search", status: 200 });
  asked[0]?.answer({ capabilities: { search: "down", content: "down" } });
  await settle();
  expect(down()).toEqual(["content"]);
});

test.each(["before", "after"])(
  "a check cut off by a lost connection, failing %s its return, marks nothing down",
  async (when) => {
    const { check, asked } = heldCheck();
    const { model, network, down } = setUp({ check });
    const steps = [() => asked[0]?.fail(), () => network.set(true)];
    model.noteTransition();
    network.set(false);
    for (const step of when === "before" ? steps : steps.reverse()) {
      step();
      await settle();
    }
    expect(down()).toEqual([]);
    expect(model.connection()).toBe("online");
    expect(check).toHaveBeenCalledTimes(2);

    asked[1]?.answer({ capabilities: { search: "down" } });
    await settle();
    expect(down()).toEqual(["search"]);
  },
);

test("an action waits for a fresh status", async () => {
  const { model, timers, check } = setUp();
  const then = vi.fn();
  check.mockResolvedValueOnce({ capabilities: { signIn: "down" } });
  expect(model.beforeAction("signIn", then)).toEqual({ state: "available" });
  await settle();
  expect(then).toHaveBeenLastCalledWith(expect.objectContaining({ messageKey: "unavailable.signIn" }));

  timers.advance(1000);
  model.beforeAction("signIn", then);
  await settle();
  expect(then).toHaveBeenCalledTimes(2);
  expect(check).toHaveBeenCalledTimes(1);
});

test("offline, an action is answered without asking", async () => {
  const { model, check } = setUp({ connected: false });
  const then = vi.fn();
  model.beforeAction("content", then);
  await settle();
  expect(then).toHaveBeenCalledWith(expect.objectContaining({ reason: "no-internet" }));
  expect(check).not.toHaveBeenCalled();
});

test("a retry holds the picture still for at least 500 ms", async () => {
  const { model, service, timers, changed, recovered } = setUp();
  const then = vi.fn();
  const ignored = vi.fn();
  service.lose();
  await settle();
  changed.mockClear();

  model.retry("content", then);
  model.retry("content", ignored);
  service.find();
  await settle();
  timers.advance(499);
  await settle();
  expect(model.retrying("content")).toBe(true);
  expect(model.connection()).toBe("service-unavailable");
  expect(changed).toHaveBeenCalledTimes(1);
  expect(then).not.toHaveBeenCalled();

  timers.advance(1);
  await settle();
  expect(model.retrying("content")).toBe(false);
  expect(model.connection()).toBe("online");
  expect(then).toHaveBeenCalledWith({ state: "available" });
  expect(ignored).not.toHaveBeenCalled();
  expect(recovered).toHaveBeenCalledTimes(1);
});

test("coming back online is one recovery", () => {
  const { network, recovered } = setUp();
  network.set(false);
  expect(recovered).not.toHaveBeenCalled();
  network.set(true);
  expect(recovered).toHaveBeenCalledTimes(1);
});

test("while a feature is down, a service that serves others is asked for its status", async () => {
  const { model, timers, check, down, recovered } = setUp();
  model.onNetwork(true, { method: "GET", path: "/config", status: 200 });
  model.onNetwork(true, { method: "GET", path: "/titles/one", status: 503 });
  expect(check).not.toHaveBeenCalled();

  check.mockResolvedValueOnce({ capabilities: { content: "down" } });
  for (const [waitMs, checks] of [
    [0, 1],
    [STATUS_REUSE_MS - 1, 1],
    [1, 2],
    [60_000, 2],
  ] as const) {
    timers.advance(waitMs);
    model.onNetwork(true, { method: "GET", path: "/config", status: 200 });
    await settle();
    expect(check).toHaveBeenCalledTimes(checks);
  }
  expect(down()).toEqual([]);
  expect(recovered).toHaveBeenCalledTimes(1);
});

test("an endpoint that is out alone takes its feature down once", async () => {
  const { model, timers, changed, down } = setUp();
  const row = { method: "GET", path: "/me/rows/continue?limit=20" };
  model.onNetwork(true, { ...row, status: 503 });
  expect(down()).toEqual(["sync"]);
  model.onNetwork(true, { method: "GET", path: "/config", status: 200 });
  await settle();
  changed.mockClear();
  for (const [reached, status] of [
    [true, 503],
    [false, undefined],
  ] as const) {
    timers.advance(STATUS_REUSE_MS);
    model.onNetwork(reached, { ...row, ...(status && { status }) });
    await settle();
  }
  expect([model.degraded(), changed.mock.calls.length]).toEqual([false, 0]);

  for (const status of [200, 503]) model.onNetwork(true, { ...row, status });
  expect(down()).toEqual(["sync"]);
});

test("a status that is refused while all else is served takes everything down once", async () => {
  const { model, timers, check, refuse, down } = setUp();
  const downAfterCheck = async () => {
    timers.advance(STATUS_REUSE_MS);
    model.noteTransition();
    await settle();
    return down().length;
  };
  const serve = () => model.onNetwork(true, { method: "GET", path: "/config", status: 200 });
  check.mockImplementation(refuse);
  expect(await downAfterCheck()).toBe(CAPABILITIES.length);
  model.onNetwork(true, { method: "GET", path: "/search", status: 503 });
  serve();
  expect(down()).toEqual(["search"]);
  expect(await downAfterCheck()).toBe(1);

  check.mockImplementationOnce(async () => {
    await null;
    model.onNetwork(true, { method: "GET", path: "/status", status: 200 });
    return up;
  });
  expect(await downAfterCheck()).toBe(0);
  expect(await downAfterCheck()).toBe(CAPABILITIES.length);
});

test("a refused call that belongs to no feature has the status checked", async () => {
  const { model, timers, check, refuse, down, recovered } = setUp();
  check.mockImplementationOnce(refuse);
  model.onNetwork(true, { method: "GET", path: "/config", status: 503 });
  await settle();
  expect(down()).toEqual([...CAPABILITIES]);
  timers.advance(STATUS_REUSE_MS);
  model.onNetwork(true, { method: "GET", path: "/config", status: 200 });
  await settle();
  expect([down(), recovered.mock.calls.length]).toEqual([[], 1]);
});
