import { act } from "react";
import { beforeEach, expect, it, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import { createFakePlayerEngine, type FakePlayerEngine } from "../../models/memory-ports";
import type { EngineCallbacks, PlayItem } from "../../models/playback";
import type { LifecycleState } from "../../models/ports";
import { type ApiClient, ApiError } from "../../models/service";
import { ApiProvider } from "../../react/api-provider";
import { createMemoryPorts } from "../../react/memory-ports";
import { PortsProvider } from "../../react/ports-provider";
import { usePlayer } from "./use-player";
import { useStreamSession } from "./use-stream-session";

const film = (titleId: string): PlayItem => ({ kind: "title", titleId });
const service = {
  startPlayback: async (titleId: string) => ({
    sessionId: `session of ${titleId}`,
    titleId,
    title: titleId,
    streamUrl: `${titleId}.m3u8`,
    durationSec: 900,
    resumeSec: 60,
    heartbeatSec: 5,
    ads: { mode: "none" },
  }),
  stopSession: vi.fn(async () => {}),
  heartbeat: vi.fn(async () => {}),
};

let engines: FakePlayerEngine[];
let setLifecycle: (state: LifecycleState) => void;

function open(screen: React.ReactNode) {
  const ports = createMemoryPorts({
    createEngine(callbacks: EngineCallbacks) {
      const fake = createFakePlayerEngine(callbacks);
      engines.push(fake);
      return fake.engine;
    },
    lifecycle: {
      subscribe(listener: typeof setLifecycle) {
        setLifecycle = listener;
        return () => {};
      },
    },
  });
  const within = (children: React.ReactNode) => (
    <PortsProvider ports={ports}>
      <ApiProvider client={service as unknown as ApiClient}>{children}</ApiProvider>
    </PortsProvider>
  );
  return render(within(screen)).then((shown) => ({
    ...shown,
    show: (next: React.ReactNode) => shown.rerender(within(next)),
  }));
}

const settled = () => act(() => new Promise<void>((resolve) => setTimeout(resolve)));

beforeEach(() => {
  engines = [];
  service.stopSession.mockClear();
});

let shown: ReturnType<typeof usePlayer>;
function Player({ item }: { item: PlayItem | null }) {
  shown = usePlayer(item);
  return null;
}

let session: ReturnType<typeof useStreamSession>;
const onBackground = vi.fn();
const onBeatAccepted = vi.fn();
function Session({ positionSec }: { positionSec: number }) {
  session = useStreamSession({
    position: () => positionSec,
    duration: () => 900,
    onBackground,
    onBeatAccepted: () => onBeatAccepted(positionSec),
  });
  return null;
}

it("plays what the screen shows, and leaves with it", async () => {
  const screen = await open(<Player item={null} />);
  expect(shown).toMatchObject({ snapshot: { status: "idle" } });
  await screen.show(<Player item={film("one")} />);
  await settled();
  expect(shown.snapshot).toMatchObject({ status: "playing", positionSec: 60 });
  await screen.show(<Player item={film("one")} />);
  expect(engines).toHaveLength(1);
  await screen.show(<Player item={film("two")} />);
  await settled();
  expect(shown.snapshot).toMatchObject({ status: "playing", info: { titleId: "two" } });
  expect(engines.map(({ state }) => state.destroyed)).toEqual([true, false]);
  await screen.unmount();
  expect(service.stopSession.mock.calls).toEqual([
    ["session of one", 60],
    ["session of two", 60],
  ]);
});

it("keeps a session that ends in the background", async () => {
  const screen = await open(<Session positionSec={1} />);
  const first = session;
  await session.request(film("one"));
  await screen.show(<Session positionSec={70} />);
  act(() => setLifecycle("background"));
  act(() => setLifecycle("background"));
  await screen.unmount();
  expect(session).toBe(first);
  expect(onBackground).toHaveBeenCalledOnce();
  expect(service.stopSession.mock.calls).toEqual([["session of one", 70]]);
});

it("tells the screen, as it is by then, of each heartbeat that the service accepts", async () => {
  const screen = await open(<Session positionSec={1} />);
  await session.request(film("one"));
  await screen.show(<Session positionSec={70} />);
  session.beatNow();
  await settled();
  service.heartbeat.mockRejectedValueOnce(new ApiError(503, "INTERNAL"));
  session.beatNow();
  await settled();
  session.beatNow();
  void session.stop();
  await settled();
  expect(service.heartbeat).toHaveBeenCalledTimes(3);
  expect(onBeatAccepted.mock.calls).toEqual([[70]]);
});
