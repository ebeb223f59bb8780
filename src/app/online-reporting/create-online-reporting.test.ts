/*
 * Drives the reporting object through fake timers, a fake contact and spies, and checks which
 * reports make the screens load again and what the banner then says. A test gets its own instance
 * from setUp, feeds it request outcomes, connectivity or contact changes, and moves the injected
 * clock by hand. Reloads caused by a recovered feature need a running watch, which
 * reloadOnRecovery or initOnlineReporting starts. Without it, a return of the connection still
 * reloads.
 */
import { expect, test, vi } from "vitest";
import { createFakeClock, createFakeContact, createFakeTimers } from "vyx-common/models/memory-ports";
import type { RequestOutcome } from "vyx-common/models/ports";
import { createOnlineReporting, RECOVERED_SHOWN_MS } from "./create-online-reporting";
import { RECOVERY_RELOAD_GAP_MS, RECOVERY_SETTLES_MS } from "./recovery-reloads";

/**
 * Waits one turn of the real event loop, so that promise callbacks, such as those of getStatus,
 * have run. The fake timers are a separate object and leave the global setTimeout alone.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const search = (status: number): RequestOutcome => ({ method: "GET", path: "/search", status });

function setUp() {
  const timers = createFakeTimers(1_000_000);
  const getStatus = vi.fn(async (): Promise<unknown> => ({ capabilities: {} }));
  const contact = createFakeContact();
  const setNetworkReporter = vi.fn();
  const stopWatching = vi.fn();
  const watchConnectivity = vi.fn((_listener: (connected: boolean | undefined) => void) => stopWatching);
  const reporting = createOnlineReporting({
    timers,
    getStatus,
    contact,
    setNetworkReporter,
    watchConnectivity,
  });
  // Registered through onRetry, so it counts the runs of retryAll, whatever led to them.
  const reload = vi.fn();
  reporting.onRetry(reload);
  return {
    ...reporting,
    timers,
    contact,
    getStatus,
    setNetworkReporter,
    watchConnectivity,
    stopWatching,
    reload,
  };
}

test("the facade and its listeners outlive the model", async () => {
  const { availability, subscribeOffline, initOnlineReporting, reportNetwork, getStatus, ...rest } = setUp();
  const changed = vi.fn();
  subscribeOffline(changed);
  // The first model is made without a check, so a transition asks the service nothing until
  // initOnlineReporting.
  availability.noteTransition();
  expect(getStatus).not.toHaveBeenCalled();

  initOnlineReporting();
  // The listener was added while the first model was in place; it hears of the swap without
  // subscribing again.
  expect(changed).toHaveBeenCalledTimes(1);
  expect(rest.setNetworkReporter).toHaveBeenCalledWith(reportNetwork);
  availability.noteTransition();
  expect(getStatus).toHaveBeenCalledTimes(1);
  reportNetwork(true, search(503));
  expect(availability.capability("search")).toBe("down");
  expect(changed).toHaveBeenCalledTimes(2);

  // A second start ends the first connectivity watch and begins with a fresh model, which has
  // forgotten that search was down.
  initOnlineReporting();
  expect(rest.stopWatching).toHaveBeenCalledTimes(1);
  expect(availability.capability("search")).toBe("unknown");
  rest.reload.mockClear();
  // Had the first recovery watch survived, both watches would see search come back, and there
  // would be two reloads.
  for (const status of [503, 200]) reportNetwork(true, search(status));
  expect(rest.reload).toHaveBeenCalledTimes(1);
});

test("a return of the connection reloads the screens once, recovery or not", () => {
  const { reportConnectivity, onBackOnline, reloadOnRecovery, reload, getOnlineState } = setUp();
  const back = vi.fn();
  onBackOnline(back);
  // Neither report is a return: the state before was unknown, not false, and undefined is ignored.
  reportConnectivity(true);
  reportConnectivity(undefined);
  expect(reload).not.toHaveBeenCalled();

  reportConnectivity(false);
  expect(getOnlineState()).toBe("no-internet");
  reportConnectivity(true);
  expect([back.mock.calls.length, reload.mock.calls.length]).toEqual([1, 1]);

  // With the watch running there are two ways to a reload on the same return. The comparison of
  // retryCount in reportConnectivity keeps it to one.
  reloadOnRecovery();
  reportConnectivity(false);
  reportConnectivity(true);
  expect([back.mock.calls.length, reload.mock.calls.length]).toEqual([2, 2]);
});

test("recoveries in quick succession reload once", () => {
  const { timers, reportNetwork, reloadOnRecovery, reload } = setUp();
  const stop = reloadOnRecovery();
  const recover = () => {
    reportNetwork(true, search(503));
    reportNetwork(true, search(200));
  };
  recover();
  // The first recovery reloads at once and plans a look 30,000 ms later. The second comes at
  // 29,999 ms, too early for a reload of its own, and stays noted until that look, 1 ms on.
  timers.advance(RECOVERY_RELOAD_GAP_MS - 1);
  recover();
  expect(reload).toHaveBeenCalledTimes(1);
  // What failed since the first one is loaded all the same.
  timers.advance(1);
  expect(reload).toHaveBeenCalledTimes(2);
  stop();
  timers.advance(RECOVERY_RELOAD_GAP_MS);
  recover();
  expect(reload).toHaveBeenCalledTimes(2);
});

test.each<[string, (reporting: ReturnType<typeof setUp>) => void]>([
  ["another reload came first", ({ retryAll }) => retryAll()],
  ["the connection is gone again", ({ reportConnectivity }) => reportConnectivity(false)],
])("a second recovery reloads nothing by itself when %s", (_, meanwhile) => {
  const reporting = setUp();
  const { timers, reportNetwork, reloadOnRecovery, reload } = reporting;
  reloadOnRecovery();
  // The first 503 and 200 reload at once; the second pair falls within the gap and is left for the
  // look after 30 seconds. By then retryAll has cleared the note, or the lost connection forbids
  // the reload.
  for (const status of [503, 200, 503, 200]) reportNetwork(true, search(status));
  meanwhile(reporting);
  reload.mockClear();
  timers.advance(RECOVERY_RELOAD_GAP_MS);
  expect(reload).not.toHaveBeenCalled();
});

test("a feature that stays down doesn't hold up what has recovered", () => {
  const { timers, reportNetwork, reloadOnRecovery, reload } = setUp();
  reloadOnRecovery();
  reportNetwork(true, search(503));
  reportNetwork(true, { method: "GET", path: "/titles/one", status: 503 });
  reportNetwork(true, { method: "GET", path: "/titles/one", status: 200 });
  // Search is still down, so the return of the titles isn't acted on at once but after the
  // settling time of 2000 ms.
  timers.advance(RECOVERY_SETTLES_MS);
  expect(reload).toHaveBeenCalledTimes(1);
});

test("features that come back one after the other are all reloaded at once", () => {
  const { timers, reportNetwork, reloadOnRecovery, reload } = setUp();
  reloadOnRecovery();
  const requests = [search, (status: number) => ({ method: "GET", path: "/titles/one", status })];
  for (const request of requests) reportNetwork(true, request(503));
  for (const request of requests) {
    expect(reload).not.toHaveBeenCalled();
    reportNetwork(true, request(200));
  }
  // The first 200 leaves the other feature down and starts the settling time. The second ends the
  // degraded state, reloads at once and cancels that wait, so nothing more comes after 2000 ms.
  timers.advance(RECOVERY_SETTLES_MS);
  expect(reload).toHaveBeenCalledTimes(1);
});

test("what stays out is loaded again ever more rarely, and no more once it is back", () => {
  const { timers, reportNetwork, reloadOnRecovery, onRetry } = setUp();
  const started = timers.now();
  const reloads: number[] = [];
  let status = 503;
  // One request fails and the next is served, so each load leaves a failure noted although the
  // feature is usable again.
  const load = () => {
    reportNetwork(true, { method: "GET", path: "/me/rows/continue", status });
    reportNetwork(true, { method: "GET", path: "/me/rows/my-list", status: 200 });
  };
  onRetry(() => {
    reloads.push((timers.now() - started) / 60_000);
    load();
  });
  reloadOnRecovery();
  load();
  timers.advance(60 * 60_000);
  // In minutes: the gaps are 0.5, 1, 2, 4 and 8, then 15 instead of 16 because of
  // LONGEST_RELOAD_GAP_MS. The next would come at 60.5, after the hour has passed.
  expect(reloads).toEqual([0, 0.5, 1.5, 3.5, 7.5, 15.5, 30.5, 45.5]);

  // What comes back doesn't wait for it.
  for (const each of [503, 200, 503, 200]) reportNetwork(true, search(each));
  timers.advance(RECOVERY_RELOAD_GAP_MS);
  expect(reloads).toHaveLength(10);

  status = 200;
  // The tenth load still failed, so one more reload follows. That one is served in full, and the
  // next look finds nothing to do and plans no other.
  timers.advance(24 * 60 * 60_000);
  expect(reloads).toHaveLength(11);
  expect(timers.pending()).toBe(0);
});

test("an outage reloads nothing until it is over, and then at once", () => {
  const { timers, reportNetwork, reloadOnRecovery, reload } = setUp();
  reloadOnRecovery();
  for (let minutes = 0; minutes < 10; minutes++) {
    reportNetwork(true, search(503));
    timers.advance(60_000);
  }
  // The looks go on during the outage, but a failure alone isn't due while the model is degraded.
  expect(reload).not.toHaveBeenCalled();
  reportNetwork(true, search(200));
  expect(reload).toHaveBeenCalledTimes(1);
});

test("a recovery is noticed on a screen that requests nothing", async () => {
  const { timers, initOnlineReporting, contact, getStatus, availability, reload } = setUp();
  initOnlineReporting();
  // The rejection is used up by the check that follows the loss. Later checks find the service
  // again, as a real response would.
  getStatus.mockRejectedValueOnce(new Error("No response"));
  getStatus.mockImplementation(async () => contact.find());
  contact.lose();
  await settle();
  expect([availability.connection(), getStatus.mock.calls.length]).toEqual(["service-unavailable", 1]);
  // No request is reported here: the planned look notes a transition, which runs the second check.
  timers.advance(RECOVERY_RELOAD_GAP_MS);
  await settle();
  timers.advance(RECOVERY_SETTLES_MS);
  expect([availability.connection(), reload.mock.calls.length]).toEqual(["online", 1]);
});

test("a clock that was set back holds up no reload", () => {
  const { reportNetwork, reloadOnRecovery, reload } = setUp();
  const clock = createFakeClock(1_000_000);
  reloadOnRecovery(clock.now);
  // On the second round the time since the last reload is -1,000,000 ms. A plain comparison with
  // the gap would hold the reload back until the clock had caught up.
  for (const ms of [1_000_000, 0]) {
    clock.set(ms);
    reportNetwork(true, search(503));
    reportNetwork(true, search(200));
  }
  expect(reload).toHaveBeenCalledTimes(2);
});

test("the banner tells of a recovery for a while, until the next screen or the next trouble", () => {
  const {
    timers,
    bannerState,
    subscribeBanner,
    reportConnectivity,
    reportNetwork,
    contact,
    availabilityTransition,
  } = setUp();
  const seen: string[] = [];
  subscribeBanner(() => seen.push(bannerState()));
  // One event may call the listener more than once, so the tests look at the last state and not at
  // the number of calls.
  const last = () => seen.at(-1);

  reportConnectivity(false);
  expect(last()).toBe("no-internet");
  reportConnectivity(true);
  expect(last()).toBe("recovered");
  availabilityTransition();
  expect(last()).toBe("online");

  reportNetwork(true, search(503));
  expect(last()).toBe("degraded");
  reportNetwork(true, search(200));
  expect(last()).toBe("recovered");
  // Trouble ends the notice of the recovery and its timer; the return on the next step starts a
  // full 10,000 ms anew.
  contact.lose();
  expect(last()).toBe("service-unavailable");
  contact.find();
  timers.advance(RECOVERED_SHOWN_MS - 1);
  expect(last()).toBe("recovered");
  timers.advance(1);
  expect(last()).toBe("online");
});

test("the banner's retry doesn't pile up", async () => {
  const { initOnlineReporting, retryEverything, availability, getStatus, reload, timers } = setUp();
  initOnlineReporting();
  retryEverything();
  // The retry of "content" is still running, so this call neither checks nor reloads.
  retryEverything();
  expect([getStatus.mock.calls.length, reload.mock.calls.length]).toEqual([1, 1]);
  await settle();
  timers.advance(500);
  await settle();
  expect(availability.retrying("content")).toBe(false);
  retryEverything();
  expect(reload).toHaveBeenCalledTimes(2);
});
