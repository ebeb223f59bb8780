import { act } from "react";
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from "react-native";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { render } from "../../../../toolkit-web/testing";
import { SIZES } from "../../../ui/theme/sizes";
import { useSlidePager } from "./use-slide-pager";

vi.mock("@react-navigation/native", () => ({ useIsFocused: () => true }));

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const WIDTH = 390;
const COUNT = 3;
const { slideMs } = SIZES.modernHero;

const restingAt = (slide: number) =>
  ({
    nativeEvent: {
      contentOffset: { x: slide * WIDTH, y: 0 },
      contentSize: { width: COUNT * WIDTH, height: 420 },
      layoutMeasurement: { width: WIDTH, height: 420 },
    },
  }) as NativeSyntheticEvent<NativeScrollEvent>;

const scrollToIndex = vi.fn();
const pager = { current: { scrollToIndex } as unknown as FlatList };
let shown: ReturnType<typeof useSlidePager>;

function Pager({ width = WIDTH, count = COUNT }) {
  shown = useSlidePager(pager, count, width);
  return null;
}

const pass = (ms: number) => act(async () => vi.advanceTimersByTime(ms));

it.each([
  ["back to the same slide", 0],
  ["to the next slide", 1],
])("goes on by itself after a drag %s that outlasts the slide's time", async (_, slide) => {
  scrollToIndex.mockClear();
  const { unmount } = await render(<Pager />, "phone");

  await pass(slideMs - 100);
  await act(async () => shown.scrollHandlers.onScrollBeginDrag());
  await pass(slideMs);
  expect(scrollToIndex).not.toHaveBeenCalled();
  await act(async () => shown.scrollHandlers.onMomentumScrollEnd(restingAt(slide)));
  await pass(slideMs - 100);
  expect(shown.index).toBe(slide);
  await pass(100);
  expect(shown.index).toBe(slide + 1);
  expect(scrollToIndex).toHaveBeenCalledExactlyOnceWith({ index: slide + 1, animated: true });
  await unmount();
});

it("has the picture of its slide once the phone is turned, and begins again when that slide is gone", async () => {
  const { rerender, unmount } = await render(<Pager />, "phone");
  await act(async () => shown.scrollHandlers.onMomentumScrollEnd(restingAt(2)));
  await rerender(<Pager width={844} />);
  scrollToIndex.mockClear();
  shown.scrollHandlers.onContentSizeChange();
  expect(scrollToIndex).toHaveBeenCalledExactlyOnceWith({ index: 2, animated: false });

  await rerender(<Pager count={2} />);
  expect(shown.index).toBe(0);
  scrollToIndex.mockClear();
  shown.scrollHandlers.onContentSizeChange();
  expect(scrollToIndex).toHaveBeenCalledExactlyOnceWith({ index: 0, animated: false });
  await unmount();
});
