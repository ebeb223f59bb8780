import { act } from "react";
import { expect, test, vi } from "vitest";
import { focusedTestID } from "../../../../toolkit-web/testing";
import { byTestID, draw } from "../../../testing/render";
import { remote } from "../../../tv/remote";
import { ROW_MOVE_MS } from "./focus-keeper";
import { TvConsentPanel } from "./tv-consent-panel";

const id = (control: string) => `tv.TvConsent.${control}`;

test.each([
  ["en", "accept", "focusRight", "reject"],
  ["en", "reject", "focusRight", "manage"],
  ["en", "manage", "focusRight", "manage"],
  ["en", "accept", "focusDown", "accept"],
  ["ar", "accept", "focusRight", "accept"],
  ["ar", "reject", "focusRight", "accept"],
  ["ar", "reject", "focusLeft", "manage"],
] as const)("in %s, from %s, %s leads to %s without the focus engine", async (locale, from, action, to) => {
  vi.useFakeTimers();
  const { unmount } = await draw(<TvConsentPanel save={vi.fn()} onClose={vi.fn()} />, locale, "tv");
  await act(async () => void vi.advanceTimersByTime(1000));
  await act(async () => byTestID(id(from))?.focus());
  await act(async () => void vi.advanceTimersByTime(1000));

  expect(remote.dispatch(action)).toBe("handled");
  await act(async () => void vi.advanceTimersByTime(ROW_MOVE_MS));
  expect(focusedTestID()).toBe(id(to));
  await unmount();
  vi.useRealTimers();
});
