import { TV_BOARD_WIDTH } from "../tv/tv-size";
import { tokens } from "../ui/theme/tokens";

const { space } = tokens;

/** In board px. */
export const SIDE_NAV_BOARD = {
  padStart: space[24],
  padEnd: space[6],
  padBlock: space[16] + space[2],
  item: space[16],
  gap: space[3],
  logo: space[12],
  logoGap: space[6],
  icon: space[8],
  avatar: space[8] + space[1],
  wordmark: 30,
  expanded: 420,
  /** Where the content of a tab begins, from the window's edge. */
  contentStart: 216,
};

const LABEL_GAP = space[6];
/** How far the screens of `FULL_INSET_TABS` inset their own content, in layout units. */
const SCREEN_INSET = space[24];
const OWN_INSET_SHIFT = space[2];

/** Tabs whose screens keep the inset of a screen that has no rail beside it. */
export const FULL_INSET_TABS: ReadonlySet<string> = new Set(["Home", "Account", "Live"]);

/** In window px, but `scale`. */
export interface SideNavLayout extends Record<keyof typeof SIDE_NAV_BOARD, number> {
  scale: number;
  collapsed: number;
  labelGap: number;
  itemPad: number;
  avatarInitial: number;
  contentOffset: number;
  screenInset: number;
}

export function sideNavLayout({ width }: { width: number }): SideNavLayout {
  const scale = width > 0 && width < TV_BOARD_WIDTH ? width / TV_BOARD_WIDTH : 1;
  const scaled = (px: number) => Math.round(px * scale);
  const board = SIDE_NAV_BOARD;
  const measures = Object.fromEntries(
    Object.entries(board).map(([name, px]) => [name, scaled(px)]),
  ) as Record<keyof typeof board, number>;
  return {
    ...measures,
    scale,
    collapsed: scaled(board.padStart + board.item + board.padEnd),
    labelGap: scaled(LABEL_GAP),
    itemPad: Math.round((measures.item - measures.icon) / 2),
    avatarInitial: Math.round(measures.avatar / 2),
    contentOffset: Math.max(0, measures.contentStart - SCREEN_INSET),
    screenInset: SCREEN_INSET,
  };
}

/** How far a tab's screen begins beyond the closed rail; below 0 it reaches back under it. */
export const tabShift = (
  tab: string,
  { contentOffset, collapsed }: Pick<SideNavLayout, "contentOffset" | "collapsed">,
): number => (FULL_INSET_TABS.has(tab) ? Math.min(0, contentOffset - collapsed) : OWN_INSET_SHIFT);
