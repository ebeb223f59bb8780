import "vyx-common/brand/pandovira";
import { act, type ReactNode } from "react";
import { Pressable } from "react-native";
import { expect, test, vi } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, layOut, render } from "../../../toolkit-web/testing";
import { LocaleProvider } from "../../app/locale-provider";
import { onRetry, reportConnectivity, reportNetwork } from "../../app/online-reporting/online-reporting";
import { TvFocusRecord } from "../../tv/focus-record";
import { SCROLL_MS } from "../../tv/use-covers-focus";
import { ThemeProvider } from "../theme/theme";
import { TV_OFFLINE_INDICATOR, TvOfflineIndicator } from "./tv-offline-indicator";

const show = (screen?: ReactNode) =>
  render(
    <ThemeProvider>
      <PortsProvider ports={createMemoryPorts()}>
        <LocaleProvider initial="en">
          <TvFocusRecord>{screen}</TvFocusRecord>
          <TvOfflineIndicator />
        </LocaleProvider>
      </PortsProvider>
    </ThemeProvider>,
  );

test("the chip shows trouble, and its end reloads the screens once", async () => {
  const reload = vi.fn();
  onRetry(reload);
  const { unmount } = await show();
  const label = () => byTestID("tv.Frame.offline-label")?.textContent;
  const report = async (change: () => void) => {
    await act(async () => change());
    return label();
  };

  expect(label()).toBeUndefined();
  expect(await report(() => reportConnectivity(false))).toBe("Offline");
  expect(await report(() => reportConnectivity(true))).toBeUndefined();
  expect(reload).toHaveBeenCalledTimes(1);

  const search = { method: "GET", path: "/search" };
  expect(await report(() => reportNetwork(true, { ...search, status: 503 }))).toBe("Offline");
  expect(await report(() => reportNetwork(true, { ...search, status: 200 }))).toBeUndefined();
  await unmount();
});

test("a focused control shows through the chip that covers it", async () => {
  vi.useFakeTimers();
  const { unmount } = await show(["cell", "other"].map((id) => <Pressable key={id} testID={id} />));
  await act(async () => reportConnectivity(false));
  layOut({
    [TV_OFFLINE_INDICATOR]: { left: 800, top: 20, right: 900, bottom: 50 },
    cell: { left: 500, top: 40, right: 850, bottom: 100 },
    other: { left: 500, top: 50, right: 850, bottom: 100 },
  });
  const opacityOver = async (id: string) => {
    await act(async () => {
      byTestID(id)?.focus();
      await vi.advanceTimersByTimeAsync(SCROLL_MS + 50);
    });
    return byTestID(TV_OFFLINE_INDICATOR)?.style.opacity;
  };
  expect([await opacityOver("cell"), await opacityOver("other")]).toEqual(["0.3", "1"]);
  await unmount();
  reportConnectivity(true);
  vi.useRealTimers();
});
