import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { onRemoteKey } from "./remote-keys.ts";

const device = vi.hoisted(() => new Map<string, (event?: object) => void>());

vi.mock("react-native", () => {
  const listen = (name: string, listener: (event?: object) => void) => {
    device.set(name, listener);
    return { remove: () => device.delete(name) };
  };
  return {
    TVEventHandler: { addListener: (listener: () => void) => listen("key", listener) },
    AppState: { addEventListener: listen },
  };
});

const send = (eventType: string, eventKeyAction: number) =>
  device.get("key")?.({ eventType, eventKeyAction });

let heard: string[] = [];
let stop = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  heard = [];
  stop = onRemoteKey(({ eventType, eventKeyAction }) => heard.push(`${eventType} ${eventKeyAction}`));
});
afterEach(() => {
  stop();
  vi.useRealTimers();
});

test("a short press is told once", () => {
  send("right", 0);
  vi.advanceTimersByTime(200);
  send("right", 1);
  expect(heard).toEqual(["right 0", "right 1"]);
});

test.each([
  ["it is let go", () => send("longRight", 1)],
  ["another key comes", () => send("select", 1)],
  ["another window takes the keys", () => device.get("blur")?.()],
  ["the application is left", () => device.get("change")?.()],
  ["nobody listens", () => stop()],
])("a held key repeats, also while focus moves, until %s", (_, end) => {
  send("longRight", 0);
  vi.advanceTimersByTime(60);
  send("focus", -1);
  vi.advanceTimersByTime(100);
  end();
  vi.advanceTimersByTime(1000);
  expect(heard.filter((event) => event === "longRight 0")).toHaveLength(4);
});

test("a held media key is told from short presses", () => {
  const hold = ["fastForward 0", "fastForward 0", "fastForward 0", "fastForward 1"];
  for (const event of [...hold, "fastForward 0", "fastForward 1"]) {
    const [kind = "", edge] = event.split(" ");
    send(kind, Number(edge));
  }
  expect(heard).toEqual([
    "fastForward 0",
    "longFastForward 0",
    "longFastForward 0",
    "longFastForward 1",
    "fastForward 0",
    "fastForward 1",
  ]);
});
