import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import { type MountedCards, useMountedCards } from "./use-mounted-cards";

const SHOWN = 5;

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

let cards: MountedCards;

function Rail({ items, focusedCol }: { items: readonly unknown[]; focusedCol?: number }) {
  cards = useMountedCards(items, SHOWN, () => focusedCol);
  return null;
}

async function railOf(count: number) {
  const { rerender, unmount } = await render(<Rail items={Array(count)} />);
  return {
    unmount,
    state: () => [cards.from, cards.to, cards.isAtStart],
    focus: (...cols: number[]) => act(async () => cols.forEach(cards.onColumn)),
    async rest() {
      while (vi.getTimerCount() > 0) await act(async () => void vi.runOnlyPendingTimers());
    },
    change: (next: number, focusedCol?: number) =>
      rerender(<Rail items={Array(next)} focusedCol={focusedCol} />),
  };
}

test("leaving the first card is known at once, and the next cards come in the pause after it", async () => {
  const rail = await railOf(30);
  await rail.focus(1);
  expect(rail.state()).toEqual([0, 5, false]);
  await rail.rest();
  expect(rail.state()).toEqual([0, 8, false]);

  // Keys that are faster than the pauses.
  for (const col of [2, 1, 0]) await rail.focus(col);
  expect(rail.state()).toEqual([0, 8, true]);
  await rail.rest();
  expect(rail.state()).toEqual([0, 5, true]);

  // And faster than the rail is drawn.
  await rail.focus(1, 0);
  await rail.rest();
  expect(rail.state()).toEqual([0, 5, true]);
  await rail.unmount();
});

test("keys that leave no pause still find the way back to the first card", async () => {
  const rail = await railOf(30);
  await rail.focus(12);
  await rail.rest();
  for (let col = 11; col >= 0; col -= 1) {
    expect(cards.from).toBeLessThanOrEqual(col);
    await rail.focus(col);
  }
  expect(cards.isAtStart).toBe(true);
  await rail.unmount();
});

test("a rail that a filter had shortened shows its first cards again", async () => {
  const rail = await railOf(30);
  await rail.focus(12);
  await rail.rest();
  expect(rail.state()).toEqual([4, 19, false]);
  await rail.change(3);
  await rail.change(30);
  expect(rail.state()).toEqual([0, 5, true]);
  await rail.unmount();
});

test("the card that has focus stays mounted when it moves to the front", async () => {
  const rail = await railOf(30);
  await rail.focus(12);
  await rail.rest();
  await rail.focus(13);
  await rail.change(30, 0);
  expect(rail.state()).toEqual([0, 5, true]);
  await rail.rest();
  expect(rail.state()).toEqual([0, 5, true]);
  await rail.unmount();
});
