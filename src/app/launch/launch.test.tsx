import "vyx-common/brand/pandovira";
import { act } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { render } from "../../../toolkit-web/testing";
import { ThemeProvider } from "../../ui/theme/theme";
import { LocaleProvider } from "../locale-provider";
import { isLaunchDone, markFontsDone } from "../startup";
import { Launch } from "./launch";

afterEach(() => void vi.useRealTimers());

test("a clock that is set right during the start doesn't hold up the launch screen", async () => {
  vi.useFakeTimers({ toFake: ["Date", "setTimeout", "clearTimeout"] });
  const { unmount } = await render(
    <ThemeProvider>
      <PortsProvider ports={createMemoryPorts()}>
        <LocaleProvider initial="en">
          <Launch />
        </LocaleProvider>
      </PortsProvider>
    </ThemeProvider>,
  );
  vi.setSystemTime(Date.now() - 3_600_000);
  await act(async () => markFontsDone());
  expect(isLaunchDone()).toBe(false);
  await act(async () => vi.advanceTimersByTime(1000));
  expect(isLaunchDone()).toBe(true);
  await unmount();
});
