import "../brand/pandovira";
import { act, type ReactNode } from "react";
import { beforeEach, expect, it } from "vitest";
import { render } from "../../toolkit-web/testing";
import { type AppConfigDocument, defaultConfig } from "../models/app-config";
import { createMemoryStorage } from "../models/memory-ports";
import type { ApiClient } from "../models/service";
import { ApiProvider } from "./api-provider";
import {
  CONFIG_POLL_MS,
  ConfigProvider,
  useConfig,
  useConfigLoaded,
  useConfigRefresh,
  useSwitch,
} from "./config-provider";
import { createMemoryPorts } from "./memory-ports";
import { PortsProvider, usePorts } from "./ports-provider";

interface Request {
  signal: AbortSignal;
  respond(response: object): void;
  answer(version: number): Promise<void>;
  fail(): Promise<void>;
}

let requests: Request[];
beforeEach(() => {
  requests = [];
});

const client = {
  getConfig: (signal: AbortSignal) =>
    new Promise((resolve, reject) => {
      signal.addEventListener("abort", () => reject(signal.reason));
      requests.push({
        signal,
        respond: resolve,
        answer: (contentVersion) =>
          act(async () => resolve({ contentVersion, switches: { "watch.guest": true } })),
        fail: () => act(async () => reject(new Error("down"))),
      });
    }),
} as unknown as ApiClient;

const seen = {
  version: 0,
  loaded: false,
  guests: false,
  draws: 0,
  configMarked: () => false,
  refresh: () => {},
};

function Screen() {
  const { startup } = usePorts();
  seen.version = useConfig().contentVersion;
  seen.loaded = useConfigLoaded();
  seen.guests = useSwitch("watch.guest");
  seen.refresh = useConfigRefresh();
  seen.configMarked = () => startup.readySteps().has("config");
  seen.draws += 1;
  return null;
}

async function start(
  given: { initial?: AppConfigDocument; stored?: unknown } = {},
  storage = createMemoryStorage(given.stored ? { "app.config": JSON.stringify(given.stored) } : {}),
) {
  const ports = createMemoryPorts({ storage });
  const tree = (children: ReactNode) => (
    <PortsProvider ports={ports}>
      <ApiProvider client={client}>
        <ConfigProvider initial={given.initial}>{children}</ConfigProvider>
      </ApiProvider>
    </PortsProvider>
  );
  return { ...ports, ...(await render(tree(<Screen />))) };
}

it("begins with the defaults, then takes the service's answer and stores it", async () => {
  const { storage } = await start();
  expect(seen).toMatchObject({ version: 0, loaded: false, guests: false });
  await requests[0]?.answer(7);
  expect(seen).toMatchObject({ version: 7, loaded: true, guests: true });
  expect(seen.configMarked()).toBe(true);
  expect(JSON.parse((await storage.get("app.config")) ?? "")).toMatchObject({ contentVersion: 7 });
});

it("counts as loaded after a failure, with what it had", async () => {
  await start();
  await requests[0]?.fail();
  expect(seen).toMatchObject({ version: 0, loaded: true });
  expect(seen.configMarked()).toBe(false);
});

it("begins with what it was given, or else with what an earlier run stored", async () => {
  await start({ initial: { ...defaultConfig({}), contentVersion: 3 }, stored: { contentVersion: 5 } });
  expect(seen).toMatchObject({ version: 3, loaded: true });
  await start({ stored: { contentVersion: 5 } });
  expect(seen).toMatchObject({ version: 5, loaded: true });
});

it.each<{ order: string; draws: ("stored" | "answer")[][]; version: number }>([
  { order: "after it", draws: [["answer"], ["stored"]], version: 7 },
  { order: "before it", draws: [["stored"], ["answer"]], version: 7 },
  { order: "after it, before the next draw", draws: [["answer", "stored"]], version: 7 },
  { order: "before it, after the last draw", draws: [["stored", "answer"]], version: 7 },
  { order: "before it, and it is the defaults", draws: [["stored", "answer"]], version: 0 },
])("keeps the service's answer when the stored configuration is read $order", async ({ draws, version }) => {
  let read = (_stored: string) => {};
  const get = () =>
    new Promise<string>((resolve) => {
      read = resolve;
    });
  await start({}, { ...createMemoryStorage(), get });
  const arrive = {
    stored: () => read('{"contentVersion":5}'),
    answer: () => requests[0]?.respond({ contentVersion: version }),
  };
  for (const arrivals of draws) {
    await act(async () => {
      for (const arrival of arrivals) {
        arrive[arrival]();
        for (let turn = 0; turn < 20; turn += 1) await Promise.resolve();
      }
    });
  }
  expect(seen).toMatchObject({ version, loaded: true });
});

it("leaves a slow service the time to answer", async () => {
  const { clock } = await start();
  await act(async () => clock.advance(CONFIG_POLL_MS * 3));
  expect(requests).toHaveLength(1);
  await requests[0]?.answer(7);
  expect(seen).toMatchObject({ version: 7, loaded: true });
  await act(async () => clock.advance(CONFIG_POLL_MS));
  expect(requests).toHaveLength(2);
});

it("asks afresh when the application comes back or a screen wants it", async () => {
  const { lifecycle } = await start();
  await act(async () => lifecycle.emit("background"));
  expect(requests).toHaveLength(1);
  await act(async () => lifecycle.emit("active"));
  expect(requests[0]?.signal.aborted).toBe(true);
  expect(seen.loaded).toBe(false);
  await act(async () => seen.refresh());
  expect(requests[1]?.signal.aborted).toBe(true);
  await requests[2]?.answer(9);
  expect(seen.version).toBe(9);
});

it("draws nothing again for an answer that says nothing new", async () => {
  await start();
  await requests[0]?.answer(7);
  const { draws } = seen;
  await act(async () => seen.refresh());
  await requests[1]?.answer(7);
  expect(seen.draws).toBe(draws);
});

it("stops with its screen", async () => {
  const { clock, unmount } = await start();
  await unmount();
  expect(requests[0]?.signal.aborted).toBe(true);
  clock.advance(CONFIG_POLL_MS);
  seen.refresh();
  expect(requests).toHaveLength(1);
});
