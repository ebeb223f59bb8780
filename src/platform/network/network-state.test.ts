import NetInfo, { type NetInfoState } from "@react-native-community/netinfo";
import { expect, test, vi } from "vitest";
import { currentNetworkState, type NetworkState, onNetworkState } from "./network-state.ts";

vi.mock("@react-native-community/netinfo", () => ({
  default: { configure() {}, fetch: vi.fn(), addEventListener: vi.fn() },
}));

test.each([
  ["a network of an unknown kind that leads to the internet", "unknown", false, true, true],
  ["one of which nothing is known yet", "unknown", false, false, null],
  ["no network", "none", false, false, false],
  ["a network without internet", "wifi", true, false, true],
])("%s", async (_, type, isConnected, isInternetReachable, expected) => {
  const state = { type, isConnected, isInternetReachable } as NetInfoState;
  vi.mocked(NetInfo.fetch).mockResolvedValue(state);
  vi.mocked(NetInfo.addEventListener).mockImplementation((listener) => {
    listener(state);
    return () => {};
  });
  const listener = vi.fn();
  onNetworkState(listener);
  const states: NetworkState[] = [await currentNetworkState(), listener.mock.lastCall?.[0]];
  expect(states.map((told) => told.isConnected)).toEqual([expected, expected]);
});
