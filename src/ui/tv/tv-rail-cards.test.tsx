import "vyx-common/brand/pandovira";
import { act } from "react";
import { expect, test, vi } from "vitest";
import type { CardItem } from "vyx-common/models/home";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, render } from "../../../toolkit-web/testing";
import { LocaleProvider } from "../../app/locale-provider";
import { noteKeyDown } from "../../tv/remote";
import { ThemeProvider } from "../theme/theme";
import { TvRailCards } from "./tv-rail-cards";

const ITEMS = [0, 1, 2, 3].map((id) => ({ id: `${id}`, title: `Card ${id}` }) as CardItem);

const cardAt = (col: number) => byTestID(`card.${col}`);
const focusOn = (col: number) => cardAt(col)?.requestTVFocus();

test("a rail whose focus was sent on to its first card can be left from there", async () => {
  vi.spyOn(document.documentElement, "clientWidth", "get").mockReturnValue(1920);
  const bind = (_: CardItem, col: number) => ({
    target: { testID: `card.${col}` },
    // As a held key hurries back.
    onFocus: () => void (col === 1 && focusOn(0)),
  });
  const { unmount } = await render(
    <PortsProvider ports={createMemoryPorts()}>
      <LocaleProvider initial="en">
        <ThemeProvider>
          <TvRailCards items={ITEMS} shape="portrait-128" bindAt={() => bind} />
        </ThemeProvider>
      </LocaleProvider>
    </PortsProvider>,
  );
  const isTrapped = () => cardAt(0)?.closest('[data-focus-trap~="left"]') !== null;
  await act(async () => focusOn(2));
  expect(isTrapped()).toBe(true);
  await act(async () => focusOn(1));
  expect(document.activeElement).toBe(cardAt(0));
  expect(isTrapped()).toBe(false);

  await act(async () => focusOn(2));
  noteKeyDown(true);
  await act(async () => focusOn(1));
  expect(document.activeElement).toBe(cardAt(0));
  expect(isTrapped(), "while the key is held").toBe(true);
  await act(async () => noteKeyDown(false));
  expect(isTrapped()).toBe(false);
  await unmount();
});
