import { safeFrame } from "vyx-common/tv";
import { avatarReach } from "../../../tv/focus-reach";
import { TV_BOARD_WIDTH, tvBadgeSize, tvTypeBox } from "../../../tv/tv-size";
import { brandHeaderHeight } from "../../../ui/brand/tv-brand-header-size";
import { tokens } from "../../../ui/theme/tokens";

export interface Window {
  width: number;
  height: number;
}

const { space } = tokens;

/** Board px, scaled with the window's width without an upper bound. */
export const PROFILES_BOARD = {
  top: space[24],
  wordmark: { size: 36, line: 44 },
  column: 200,
  avatar: 176,
  initial: 72,
  between: 56,
  nameBelow: space[4],
  lockChip: 56,
} as const;

const { column, avatar, initial, between, nameBelow, lockChip, top, wordmark } = PROFILES_BOARD;

/** Scales board px to a window of any width. */
export const scaledTo =
  ({ width }: { width: number }) =>
  (px: number): number =>
    Math.round((px * width) / TV_BOARD_WIDTH);

export function profilesLayout(window: Window) {
  const px = scaledTo(window);
  const frame = safeFrame(window);
  return {
    frame,
    column: px(column),
    avatar: px(avatar),
    initial: px(initial),
    gap: px(between),
    nameGap: px(nameBelow),
    lockChip: px(lockChip),
    /** From the avatar to the name, which its ring must not touch. */
    nameClear: px(nameBelow) + avatarReach(px(avatar)),
    top: px(top),
    bottom: Math.round(frame.y / 2),
    wordmark,
    header: brandHeaderHeight(window, wordmark),
    headerGap: px(space[2]),
    sectionGap: px(space[12]),
    /** In place of `sectionGap` while the PIN panel is open. */
    pinGap: px(space[4]),
    textGap: px(space[4]),
    h1: tvTypeBox("tv_title", window),
    helper: tvTypeBox("tv_label", window),
    name: tvTypeBox("tv_body", window),
    kidsBadge: tvBadgeSize(window).height,
  };
}

export type ProfilesLayout = ReturnType<typeof profilesLayout>;

/** Space above a row, beyond its gap, that keeps focus rings of `reach` clear of the text there. */
export const ringClear = (gap: number, reach: number): number => Math.max(0, reach - gap);

export function profilesRowWidth(window: Window, count: number): number {
  const { column, gap } = profilesLayout(window);
  return count * column + Math.max(0, count - 1) * gap;
}
