import { act } from "react";
import { beforeEach, expect, it, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import type { StreamSessionOptions } from "./stream-session";
import { type SessionFields, useStreamSession } from "./use-stream-session";

const world = vi.hoisted(() => ({ heartbeat: vi.fn(), stopSession: vi.fn(), saveProgress: vi.fn() }));
vi.mock("../../api/client", () => ({ apiClient: world }));
vi.mock("../../app/online-reporting", () => ({ onBackOnline: () => () => {} }));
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
