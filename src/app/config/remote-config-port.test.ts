import { describe, expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryLifecycle } from "vyx-common/models/memory-ports";
import type { RemoteConfigClient } from "../../platform/network/remote-config-client";
import { createRemoteConfig } from "./remote-config-port";

function setUp(overrides: Partial<RemoteConfigClient> = {}, configured = true) {
  const subscriptions: { update(names: string[]): void; fail(error: unknown): void; removed: boolean }[] = [];
  const client: RemoteConfigClient = {
    configure: vi.fn(),
    fetchAndActivate: async () => false,
    activate: async () => true,
    remoteValues: () => ({ ads_enabled: "false" }),
    fetchTimeMillis: () => 5,
    onConfigUpdate(update, fail) {
      const own = { update, fail, removed: false };
      subscriptions.push(own);
      return () => {
        own.removed = true;
      };
    },
    ...overrides,
  };
  const load = vi.fn(async (): Promise<RemoteConfigClient | null> => client);
  const timers = createFakeTimers();
  const lifecycle = createMemoryLifecycle();
  const log = vi.fn();
  const port = createRemoteConfig(configured, load, { lifecycle, timers, log });
  return { port, client, load, timers, lifecycle, log, subscriptions };
}

describe("the service's client", () => {
  it("is left alone where the build has none", async () => {
    const { port, load } = setUp({}, false);
    expect(await port.fetchAndActivate()).toBe(false);
    expect([port.getAll(), port.lastFetched()]).toEqual([{}, null]);
    expect(load).not.toHaveBeenCalled();
  });

  it("is loaded once, by the first fetch", async () => {
    const { port, client, load } = setUp();
    expect(port.getAll()).toEqual({});
    expect(await Promise.all([port.fetchAndActivate(), port.fetchAndActivate()])).toEqual([true, true]);
    expect(load).toHaveBeenCalledTimes(1);
    expect(client.configure).toHaveBeenCalledWith({
      minimumFetchIntervalMs: 3_600_000,
      fetchTimeoutMs: 10_000,
    });
    expect([port.getAll(), port.lastFetched()]).toEqual([{ ads_enabled: "false" }, 5]);
  });

  it("is loaded again after a failure, not after it said that there is none", async () => {
    const { port, load } = setUp();
    load.mockRejectedValueOnce(new Error("offline"));
    expect(await port.fetchAndActivate()).toBe(false);
    expect(await port.fetchAndActivate()).toBe(true);

    const without = setUp();
    without.load.mockResolvedValue(null);
    await without.port.fetchAndActivate();
    expect(await without.port.fetchAndActivate()).toBe(false);
    expect(without.load).toHaveBeenCalledTimes(1);
  });

  it("may fail without harm", async () => {
    const fail = () => {
      throw new Error("broken");
    };
    const { port } = setUp({
      fetchAndActivate: async () => fail(),
      remoteValues: fail,
      fetchTimeMillis: fail,
    });
    expect(await port.fetchAndActivate()).toBe(false);
    expect([port.getAll(), port.lastFetched()]).toEqual([{}, null]);
    const unfetched = setUp({ fetchTimeMillis: () => 0 });
    await unfetched.port.fetchAndActivate();
    expect(unfetched.port.lastFetched()).toBeNull();
  });
});

describe("real-time updates", () => {
  const turn = () => new Promise<void>((resolve) => setTimeout(resolve));

  it("are heard in the foreground while somebody listens", async () => {
    const { port, lifecycle, subscriptions } = setUp();
    const heard = vi.fn();
    const stop = port.onUpdate(heard);
    await port.fetchAndActivate();
    subscriptions[0]?.update(["ads_enabled"]);
    await turn();
    expect(heard).toHaveBeenCalledWith(["ads_enabled"]);

    lifecycle.emit("background");
    expect(subscriptions[0]?.removed).toBe(true);
    subscriptions[0]?.update(["late"]);
    lifecycle.emit("active");
    expect(subscriptions).toHaveLength(2);
    stop();
    expect(subscriptions[1]?.removed).toBe(true);
    lifecycle.emit("active");
    port.onUpdate(heard);
    expect(subscriptions).toHaveLength(3);
    await turn();
    expect(heard).toHaveBeenCalledTimes(1);
  });

  it("are told only when their values came into force", async () => {
    const { port, subscriptions } = setUp({ activate: () => Promise.reject(new Error("broken")) });
    const heard = vi.fn();
    port.onUpdate(heard);
    await port.fetchAndActivate();
    subscriptions[0]?.update(["ads_enabled"]);
    await turn();
    expect(heard).not.toHaveBeenCalled();
  });

  it("are tried again after longer and longer waits, with one warning", async () => {
    const { port, timers, lifecycle, log, subscriptions } = setUp();
    port.onUpdate(() => {});
    await port.fetchAndActivate();
    for (const wait of [30_000, 120_000, 600_000, 600_000]) {
      const attached = subscriptions.length;
      subscriptions.at(-1)?.fail({ code: "remote-config/stream" });
      timers.advance(wait - 1);
      expect(subscriptions).toHaveLength(attached);
      timers.advance(1);
      expect(subscriptions).toHaveLength(attached + 1);
    }
    const warning =
      "[remote-config] real-time listener failed (remote-config/stream); retrying with a back-off";
    expect(log.mock.calls).toEqual([[warning]]);

    subscriptions.at(-1)?.fail({ code: "has a blank" });
    lifecycle.emit("background");
    expect(timers.pending()).toBe(0);
    lifecycle.emit("active");
    subscriptions.at(-1)?.fail({ code: "has a blank" });
    expect(log).toHaveBeenLastCalledWith(expect.stringContaining("(unknown)"));
  });

  it("survive a client that fails while it attaches", async () => {
    let attempts = 0;
    const { port, timers } = setUp({
      onConfigUpdate(_, fail) {
        attempts += 1;
        if (attempts === 1) throw new Error("broken");
        if (attempts === 2) fail(new Error("refused"));
        return () => {};
      },
    });
    port.onUpdate(() => {});
    await port.fetchAndActivate();
    timers.advance(30_000);
    timers.advance(120_000);
    expect(attempts).toBe(3);
    expect(timers.pending()).toBe(0);
  });
});
