import "vyx-common/brand/pandovira";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, render } from "../../../toolkit-web/testing";
import { LocaleProvider } from "../../app/locale-provider";
import { onRetry, reportConnectivity, reportNetwork } from "../../app/online-reporting/online-reporting";
import { ThemeProvider } from "../theme/theme";
import { TvOfflineIndicator } from "./tv-offline-indicator";

test("the chip shows trouble, and its end reloads the screens once", async () => {
  const reload = vi.fn();
  onRetry(reload);
  await render(
    <ThemeProvider>
      <PortsProvider ports={createMemoryPorts()}>
        <LocaleProvider initial="en">
          <TvOfflineIndicator />
        </LocaleProvider>
      </PortsProvider>
    </ThemeProvider>,
  );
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
});
