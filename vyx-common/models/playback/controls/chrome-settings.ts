export const SUBTITLE_SIZES = ["small", "medium", "large"] as const;
export type SubtitleSize = (typeof SUBTITLE_SIZES)[number];

export const SPEEDS = [0.75, 1, 1.25, 1.5] as const;
export type Speed = (typeof SPEEDS)[number];

export const QUALITIES = ["auto", "hd", "saver"] as const;
export type Quality = (typeof QUALITIES)[number];

const MAX_HEIGHTS: Readonly<Record<Quality, number | undefined>> = { auto: undefined, hd: 1080, saver: 480 };

/** The picture's greatest height, where the quality has one. */
export const maxHeightFor = (quality: Quality): number | undefined => MAX_HEIGHTS[quality];
