import "vyx-common/brand/pandovira";
import { act, type ReactNode } from "react";
import { SafeAreaProvider } from "react-native-safe-area-context";
import type { Locale } from "vyx-common/brand";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, render } from "../../toolkit-web/testing";
import { LocaleProvider } from "../app/locale-provider";
import { ThemeProvider } from "../ui/theme/theme";

export { byTestID };

const NO_INSETS = {
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
  frame: { x: 0, y: 0, width: 390, height: 844 },
};

/** Draws a control as the application does: in a language, with a theme. */
export async function draw(element: ReactNode, locale: Locale = "en", device: "tv" | "phone" = "phone") {
  const ports = createMemoryPorts();
  const framed = (child: ReactNode) => (
    <PortsProvider ports={ports}>
      <LocaleProvider initial={locale}>
        <SafeAreaProvider initialMetrics={NO_INSETS}>
          <ThemeProvider>{child}</ThemeProvider>
        </SafeAreaProvider>
      </LocaleProvider>
    </PortsProvider>
  );
  const { rerender, ...drawn } = await render(framed(element), device);
  return { ...drawn, redraw: (next: ReactNode) => rerender(framed(next)) };
}

export const tap = (testID: string) => act(async () => byTestID(testID)?.click());
