import { tokens } from "../ui/theme/tokens";
import { type TvWindow, tvButtonSize, tvScale } from "./tv-size";

const { space } = tokens;

/** Board px. */
export const TV_PLAYER_BOARD = {
  safe: { x: space[24], y: space[16] },
  band: {
    padTop: space[16],
    padX: space[24],
    padBottom: space[12],
    gap: space[2],
    h1: { size: 56, line: 64, weight: 600 },
    episode: { size: 32, line: 40, weight: 500 },
    synopsis: { size: 24, line: 34, maxWidth: 1000 },
  },
  chrome: { padTop: space[8], padX: space[24], padBottom: space[16], gap: space[6] },
  timecode: { size: 28, line: 36, gap: space[6] },
  bar: { height: space[3], radius: 6 },
  thumb: { size: space[6], lift: space[2] },
  transport: { gap: space[4] },
  chip: {
    height: 56,
    border: 2,
    padding: space[6],
    gap: space[4],
    text: { size: 24, line: 30 },
    check: 24,
    checkGap: space[2],
  },
  groupGap: space[6],
  separator: { width: 2, height: 40 },
  trackPadY: space[2],
} as const;

/** Widths are estimates: the layout must be known before anything is drawn. */
export const GLYPH_WIDTH_EM = 0.55;
export const TEXT_WIDTH_MARGIN = 1.05;

const HEIGHT_OF_WIDTH = 9 / 16;

export interface PlayerWindow extends TvWindow {
  height?: number;
}

/** The TV player's measures in layout units; type sizes stay on the board, for the type styles scale them. */
export function playerGeometry(window?: PlayerWindow) {
  const scale = tvScale(window);
  const px = (board: number) => Math.round(board * scale);
  const line = (board: number) => Math.max(1, px(board));
  const width = window && window.width > 0 ? window.width : 1920;
  const height = window?.height && window.height > 0 ? window.height : Math.round(width * HEIGHT_OF_WIDTH);
  const { safe, band, chrome, timecode, bar, thumb, transport, chip, groupGap, separator, trackPadY } =
    TV_PLAYER_BOARD;
  const safeX = px(safe.x);
  return {
    scale,
    window: { width, height },
    safe: { x: safeX, y: px(safe.y) },
    contentWidth: width - 2 * safeX,
    band: {
      padTop: px(band.padTop),
      padX: px(band.padX),
      padBottom: px(band.padBottom),
      gap: px(band.gap),
      h1: band.h1,
      episode: band.episode,
      synopsis: { ...band.synopsis, maxWidth: px(band.synopsis.maxWidth) },
    },
    chrome: {
      padTop: px(chrome.padTop),
      padX: px(chrome.padX),
      padBottom: px(chrome.padBottom),
      gap: px(chrome.gap),
    },
    timecode: { ...timecode, gap: px(timecode.gap) },
    bar: { height: px(bar.height), radius: px(bar.radius) },
    thumb: { size: px(thumb.size), lift: px(thumb.lift) },
    transport: { gap: px(transport.gap), button: tvButtonSize(window) },
    chip: {
      height: px(chip.height),
      border: line(chip.border),
      padding: px(chip.padding),
      gap: px(chip.gap),
      radius: px(chip.height) / 2,
      check: px(chip.check),
      checkGap: px(chip.checkGap),
      text: chip.text,
    },
    groupGap: px(groupGap),
    separator: { width: line(separator.width), height: px(separator.height) },
    trackPadY,
  };
}

export type PlayerGeometry = ReturnType<typeof playerGeometry>;

const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);
/** Items with a gap between each two. */
const spaced = (sizes: readonly number[], gap: number) => sum(sizes) + Math.max(0, sizes.length - 1) * gap;

const textWidth = (text: string, fontSize: number) =>
  [...text].length * fontSize * GLYPH_WIDTH_EM * TEXT_WIDTH_MARGIN;

export interface TransportButton {
  label: string;
  iconOnly: boolean;
}

export function transportButtonWidth(g: PlayerGeometry, label: string, iconOnly: boolean): number {
  const { square, padding, icon, gap, label: type } = g.transport.button;
  return iconOnly ? square : 2 * padding + icon + gap + textWidth(label, type.fontSize);
}

export const transportRowWidth = (g: PlayerGeometry, buttons: readonly TransportButton[]): number =>
  spaced(
    buttons.map(({ label, iconOnly }) => transportButtonWidth(g, label, iconOnly)),
    g.transport.gap,
  );

export interface TrackChipGroup {
  heading: string;
  chips: readonly { label: string; suffix?: string; selected: boolean }[];
}

export function chipWidth(g: PlayerGeometry, chip: TrackChipGroup["chips"][number]): number {
  const { border, padding, check, checkGap, text } = g.chip;
  const content = chip.suffix ? `${chip.label} ${chip.suffix}` : chip.label;
  const mark = chip.selected ? check + checkGap : 0;
  return 2 * (border + padding) + mark + textWidth(content, text.size * g.scale);
}

export function chipGroupWidth(g: PlayerGeometry, { heading, chips }: TrackChipGroup): number {
  if (chips.length === 0) return 0;
  const widths = chips.map((chip) => chipWidth(g, chip));
  return spaced([textWidth(heading, g.chip.text.size * g.scale), ...widths], g.chip.gap);
}

/** Whether the groups of track chips stand side by side or one above the other. */
export function trackRowLayout(
  g: PlayerGeometry,
  groups: readonly TrackChipGroup[],
): { lines: 1 | 2; width: number } {
  const widths = groups.filter(({ chips }) => chips.length > 0).map((group) => chipGroupWidth(g, group));
  const width = spaced(widths, 2 * g.groupGap + g.separator.width);
  if (widths.length < 2 || width <= g.contentWidth) return { lines: 1, width };
  return { lines: 2, width: Math.max(...widths) };
}

/** `lines`: those of the track chips, 0 without any. */
export function chromeHeight(g: PlayerGeometry, lines: number): number {
  const { padTop, padBottom, gap } = g.chrome;
  const timeRow = Math.max(g.timecode.line * g.scale, g.bar.height);
  const parts = [timeRow, g.transport.button.square];
  if (lines > 0) parts.push(spaced(Array<number>(lines).fill(g.chip.height), g.chip.gap) + 2 * g.trackPadY);
  return padTop + padBottom + spaced(parts, gap);
}

export function bandHeight(g: PlayerGeometry, shown: { episode?: boolean; synopsis?: boolean }): number {
  const { padTop, padBottom, gap, h1, episode, synopsis } = g.band;
  const lines = [h1.line * g.scale];
  if (shown.episode) lines.push(episode.line * g.scale);
  if (shown.synopsis) lines.push(2 * synopsis.line * g.scale);
  return padTop + padBottom + spaced(lines, gap);
}
