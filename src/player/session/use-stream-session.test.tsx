import { act } from "react";
import { beforeEach, expect, it, vi } from "vitest";
import { ApiError } from "vyx-common/models/service";
import { render } from "../../../toolkit-web/testing";
import type { SessionFields } from "./late-session";
import type { StreamSessionOptions } from "./stream-session";
import { useStreamSession } from "./use-stream-session";

const world = vi.hoisted(() => ({
  heartbeat: vi.fn(),
  stopSession: vi.fn(),
  saveProgress: vi.fn(),
  startPlayback: vi.fn(),
}));
vi.mock("../../api/client", () => ({ apiClient: world }));
vi.mock("../start/service-starts", () => ({ serviceStarts: world }));
vi.mock("../../app/online-reporting", () => ({
  onBackOnline: () => () => {},
  availability: { featureState: () => ({ state: "available" }), subscribe: () => () => {} },
}));
vi.mock("../../app/session/profile-policies", () => ({ profilePolicies: { stopNow: () => null } }));
vi.mock("../../app/local-first/local-first", () => ({ localFirst: () => ({}) }));

interface Props {
  descriptor?: SessionFields;
  options?: StreamSessionOptions;
  onBeat(beat: () => void): void;
}

function Player({ descriptor, options, onBeat }: Props) {
  onBeat(useStreamSession(descriptor, () => {}, options));
  return null;
}

beforeEach(() => {
  world.heartbeat.mockReset().mockResolvedValue(undefined);
  world.stopSession.mockReset().mockResolvedValue(undefined);
  world.saveProgress.mockReset();
});

it("follows what plays, with one function and the latest options", async () => {
  const beats = new Set<() => void>();
  const beat = () => {
    for (const each of beats) each();
  };
  const session = (sessionId: string) => ({ sessionId, heartbeatSec: 5 });
  const player = (sessionId?: string, positionSec?: number) => (
    <Player
      descriptor={sessionId === undefined ? undefined : session(sessionId)}
      options={{ position: () => positionSec }}
      onBeat={(each) => beats.add(each)}
    />
  );
  const screen = await render(player());
  beat();
  expect(world.heartbeat).not.toHaveBeenCalled();
  await screen.rerender(player("s1", 10));
  await screen.rerender(player("s1", 20));
  beat();
  expect(world.heartbeat.mock.calls).toEqual([["s1", 20]]);
  await screen.rerender(player("s2", 30));
  await screen.unmount();
  beat();
  expect(world.stopSession.mock.calls).toEqual([
    ["s1", 30],
    ["s2", 30],
  ]);
  expect([beats.size, world.heartbeat.mock.calls.length]).toEqual([1, 1]);
});

it("saves on the device what the service doesn't know, and stops in the background", async () => {
  const { saveProgress } = world;
  const local = { itemId: "t1", position: () => 7, duration: () => 90, store: { saveProgress } };
  const onBackground = vi.fn();
  const screen = await render(
    <Player
      descriptor={{ sessionId: "", heartbeatSec: 300 }}
      options={{ local, onBackground }}
      onBeat={() => {}}
    />,
  );
  Object.defineProperty(document, "visibilityState", { configurable: true, value: "hidden" });
  act(() => void document.dispatchEvent(new Event("visibilitychange")));
  await screen.unmount();
  expect(onBackground).toHaveBeenCalledOnce();
  expect(saveProgress.mock.calls).toEqual([["t1", { positionSec: 7, durationSec: 90 }]]);
  expect(world.stopSession).not.toHaveBeenCalled();
});

it("gets a session for what began without one, and another when the service has forgotten it", async () => {
  const beats = () => world.heartbeat.mock.calls.map(([sessionId]) => sessionId);
  for (const sessionId of ["s1", "s2"]) {
    world.startPlayback.mockResolvedValueOnce({ sessionId, heartbeatSec: 5 });
  }
  let beatNow = () => {};
  const options: StreamSessionOptions = {
    local: {
      itemId: "t1",
      position: () => 7,
      duration: () => 90,
      store: { saveProgress: world.saveProgress },
    },
    wanted: {
      item: { kind: "title", titleId: "t1" },
      picture: { isPlaying: () => true, isPaused: () => false, subscribe: () => () => {} },
      onRefused: () => expect.unreachable(),
    },
  };
  const screen = await render(
    <Player
      descriptor={{ sessionId: "", heartbeatSec: 300 }}
      options={options}
      onBeat={(beat) => {
        beatNow = beat;
      }}
    />,
  );
  const settled = () => act(() => new Promise((resolve) => setTimeout(resolve)));
  await settled();
  world.saveProgress.mockReset();
  // A service that forgets each of them isn't asked for one after another.
  world.heartbeat.mockRejectedValue(new ApiError(404, "NOT_FOUND"));
  beatNow();
  await settled();
  expect([beats(), world.startPlayback.mock.calls]).toEqual([["s1"], [["t1"], ["t1"]]]);
  expect(world.saveProgress).toHaveBeenCalledWith("t1", { positionSec: 7, durationSec: 90 });
  await screen.unmount();
  expect(world.stopSession.mock.calls).toEqual([["s2", undefined]]);
});
