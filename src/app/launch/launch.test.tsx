/*
 * Renders the launch screen within its providers and checks when it counts as done: after a clock
 * change during the start, and on a mount after the start. Both tests share the startup module's
 * state, so the unfinished start has to be tested first.
 */
import "vyx-common/brand/pandovira";
import { act } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, render } from "../../../toolkit-web/testing";
import { ThemeProvider } from "../../ui/theme/theme";
import { LocaleProvider } from "../locale-provider";
import { isLaunchDone, markFontsDone, markInteractive } from "../startup";
import { Launch } from "./launch";

const app = (
  <ThemeProvider>
    <PortsProvider ports={createMemoryPorts()}>
      <LocaleProvider initial="en">
        <Launch />
      </LocaleProvider>
    </PortsProvider>
  </ThemeProvider>
);

afterEach(() => void vi.useRealTimers());

test("a clock that is set right during the start doesn't hold up the launch screen", async () => {
  vi.useFakeTimers({ toFake: ["Date", "setTimeout", "clearTimeout"] });
  const { unmount } = await render(app);
  // Sets the clock back an hour after mounting. Unless negative elapsed time were clamped, the
  // remaining wait would grow by 3,600,000 ms and the 1000 ms below wouldn't end it.
  vi.setSystemTime(Date.now() - 3_600_000);
  await act(async () => markFontsDone());
  expect(isLaunchDone()).toBe(false);
  await act(async () => vi.advanceTimersByTime(1000));
  expect(isLaunchDone()).toBe(true);
  await unmount();
});

test("screens that mount again in a running application have no launch screen", async () => {
  markInteractive();
  const { unmount } = await render(app);
  expect(byTestID("launch")).toBeNull();
  await unmount();
});
