import type { EdgeInsets } from "react-native-safe-area-context";
import { SIZES } from "../../ui/theme/sizes";
import {
  AD_STRIP_HEIGHT,
  type AdStripPlace,
  fullBottomBar,
  fullTopBand,
  inlineBottomBar,
} from "./chrome-places";

// Not in use on the screen, which is laid out by the platform: only tests ask for these places.

const { ad, inline, transportBig, transportGap, transportSmall } = SIZES.player;

export interface Size {
  width: number;
  height: number;
}

export interface Box extends Size {
  x: number;
  y: number;
}

const LINE_HEIGHT_EM = 1.4;
/** Widths are estimates: boxes are known before anything is drawn. */
const GLYPH_WIDTH_EM = 0.55;
const TEXT_WIDTH_MARGIN = 1.05;

export const lineFor = (fontSize: number): number => Math.ceil(fontSize * LINE_HEIGHT_EM);
export const textWidth = (text: string, fontSize: number): number =>
  [...text].length * fontSize * GLYPH_WIDTH_EM * TEXT_WIDTH_MARGIN;

/** Whether two boxes touch or overlap. */
export const meets = (a: Box, b: Box): boolean =>
  a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height;

export const inside = (a: Box, b: Box): boolean =>
  a.x >= b.x && a.y >= b.y && a.x + a.width <= b.x + b.width && a.y + a.height <= b.y + b.height;

const bottomBox = ({ width, height }: Size, barHeight: number): Box => ({
  x: 0,
  y: height - barHeight,
  width,
  height: barHeight,
});

/** The full player's bars and its buttons in the middle. */
export function fullPlayerChrome(window: Size, insets: EdgeInsets, live: boolean) {
  const sizes = live ? [transportBig] : [transportSmall, transportBig, transportSmall];
  const rowWidth = sizes.reduce((sum, size) => sum + size + transportGap, -transportGap);
  let x = (window.width - rowWidth) / 2;
  const transport = sizes.map((size): Box => {
    const button = { x, y: (window.height - size) / 2, width: size, height: size };
    x += size + transportGap;
    return button;
  });
  return {
    topBand: { x: 0, y: 0, width: window.width, height: fullTopBand(insets) },
    bottomBar: bottomBox(window, fullBottomBar(insets, live)),
    transport,
  };
}

/** The bar and the two buttons of the player inside a match's page. */
export function inlineChrome(window: Size, scrub: boolean): { bottomBar: Box; buttons: readonly Box[] } {
  const { button, padBottom, padX } = inline;
  const y = window.height - padBottom - button;
  const buttons = [padX, padX + button].map((x) => ({ x, y, width: button, height: button }));
  return { bottomBar: bottomBox(window, inlineBottomBar(scrub)), buttons };
}

export type AdRowContent =
  | { kind: "ad"; badge: string; counter: string; skip?: string }
  | { kind: "slate"; line: string; counter: string };

export interface AdRowBoxes {
  strip: Box;
  badge?: Box;
  slate?: Box;
  counter: Box;
  tool?: Box;
  skip?: Box;
}

const leadSize = (content: AdRowContent): Size =>
  content.kind === "ad"
    ? {
        width: textWidth(content.badge, ad.badgeText) + 2 * ad.badgePadX,
        height: lineFor(ad.badgeText) + 2 * ad.badgePadY,
      }
    : { width: textWidth(content.line, ad.slateText), height: lineFor(ad.slateText) };

const skipSize = (label: string): Size => ({
  width: Math.max(ad.skip, textWidth(label, ad.skipText) + 2 * ad.skipPadX),
  height: Math.max(ad.skip, lineFor(ad.skipText)),
});

/** The parts of the ad strip. A counter that has no room beside what it belongs to goes below it. */
export function adRowBoxes(window: Size, place: AdStripPlace, content: AdRowContent, tool = 0): AdRowBoxes {
  const contentStart = place.start + ad.padX;
  const contentEnd = window.width - place.end - ad.padX;
  const lead = leadSize(content);
  const skip = content.kind === "ad" && content.skip ? skipSize(content.skip) : undefined;

  const skipX = skip && contentEnd - skip.width;
  const toolX = tool > 0 ? (skipX === undefined ? contentEnd : skipX - ad.gap) - tool : undefined;
  const nextX = toolX ?? skipX;
  const room = (nextX === undefined ? contentEnd : nextX - ad.gap) - contentStart;

  const counterWidth = textWidth(content.counter, ad.counterText);
  const width = Math.min(counterWidth, room);
  const counter = { width, height: lineFor(ad.counterText) * Math.ceil(counterWidth / width) };
  const isOneRow = lead.width + ad.gap + counterWidth <= room;
  const contentHeight = isOneRow
    ? Math.max(lead.height, counter.height)
    : lead.height + ad.rowGap + counter.height;

  const height = Math.max(AD_STRIP_HEIGHT, contentHeight + 2 * ad.padY);
  const strip = {
    x: place.start,
    y: window.height - place.bottom - height,
    width: window.width - place.start - place.end,
    height,
  };
  const middle = strip.y + height / 2;
  const centred = (x: number, size: Size): Box => ({ ...size, x, y: middle - size.height / 2 });

  const leadBox = isOneRow
    ? centred(contentStart, lead)
    : { ...lead, x: contentStart, y: middle - contentHeight / 2 };
  const counterBox = isOneRow
    ? centred(contentStart + lead.width + ad.gap, counter)
    : { ...counter, x: contentStart, y: leadBox.y + lead.height + ad.rowGap };
  return {
    strip,
    ...(content.kind === "ad" ? { badge: leadBox } : { slate: leadBox }),
    counter: counterBox,
    ...(toolX !== undefined && { tool: centred(toolX, { width: tool, height: tool }) }),
    ...(skip && skipX !== undefined && { skip: centred(skipX, skip) }),
  };
}
