import { beforeEach, expect, test, vi } from "vitest";
import { watchConnectivity } from "./connectivity";
import { currentNetworkState, type NetworkState, onNetworkState } from "./network-state";

vi.mock("./network-state");

const settle = () => new Promise((resolve) => setTimeout(resolve));
const unsubscribe = vi.fn();
let emit: (state: NetworkState) => void;

beforeEach(() => {
  unsubscribe.mockClear();
  vi.mocked(currentNetworkState).mockResolvedValue({ isConnected: true });
  vi.mocked(onNetworkState).mockImplementation((listener) => {
    emit = listener;
    return unsubscribe;
  });
});

test("delivers the current state and every event, unknown ones too, until stopped", async () => {
  const listener = vi.fn();
  const stop = watchConnectivity(listener);
  await settle();
  emit({ isConnected: true });
  emit({ isConnected: null });
  expect(listener.mock.calls).toEqual([[true], [true], [undefined]]);
  stop();
  emit({ isConnected: false });
  expect(listener).toHaveBeenCalledTimes(3);
  expect(unsubscribe).toHaveBeenCalledTimes(1);
});

test("an answer that comes after the stop is dropped", async () => {
  const listener = vi.fn();
  watchConnectivity(listener)();
  await settle();
  expect(listener).not.toHaveBeenCalled();
});

test("a device that tells nothing is no failure", async () => {
  vi.mocked(currentNetworkState).mockRejectedValue(new Error("no service"));
  vi.mocked(onNetworkState).mockImplementation(() => {
    throw new Error("no service");
  });
  const listener = vi.fn();
  watchConnectivity(listener)();
  await settle();
  expect(listener).not.toHaveBeenCalled();
});
