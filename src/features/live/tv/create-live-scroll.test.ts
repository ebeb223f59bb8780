import type { LayoutChangeEvent } from "react-native";
import { expect, test, vi } from "vitest";
import "vyx-common/brand/pandovira";
import { createLiveScroll } from "./create-live-scroll";
import { liveLayout } from "./live-layout";

const laidOut = (y: number, height: number) =>
  ({ nativeEvent: { layout: { y, height } } }) as LayoutChangeEvent;

test("shows a cell that took focus before the page had its size", () => {
  const layout = liveLayout({ width: 1920, height: 1080 });
  const { page, onLayoutOf, show } = createLiveScroll(() => layout);
  const scrollTo = vi.fn();
  page.ref({ scrollTo });
  page.resized({ viewport: 1080, content: 1080 });
  show({ target: "guideBlock", row: 2, col: 4 });

  onLayoutOf("guide")(laidOut(700, 1100));
  onLayoutOf("grid")(laidOut(300, 800));
  page.resized({ content: 2000 });
  const cellEnd = 700 + 300 + layout.ruler + 3 * layout.cell + 2 * layout.rowGap;
  expect(page.place().current).toBeGreaterThanOrEqual(cellEnd - 1080);
  expect(scrollTo).toHaveBeenLastCalledWith({ y: page.place().current, animated: true });
});
