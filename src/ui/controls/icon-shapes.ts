const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0Z`;

const box = (x: number, y: number, width: number, height: number, r: number) => {
  const corner = (dx: number, dy: number) => `a${r} ${r} 0 0 1 ${dx} ${dy}`;
  const [across, down] = [width - 2 * r, height - 2 * r];
  return `M${x + r} ${y}h${across}${corner(r, r)}v${down}${corner(-r, r)}h${-across}${corner(-r, -r)}v${-down}${corner(r, -r)}Z`;
};

/** As wide as the stroke: its round ends meet. */
const dot = (x: number, y: number) => `M${x} ${y}h.01`;

const SPEAKER = "M11 5L6 9H2v6h4l5 4Z";
const BACKWARDS = "M3 12a9 9 0 1 0 2.64-6.36L3 8M3 3v5h5";
const FORWARDS = "M21 12a9 9 0 1 1-2.64-6.36L21 8M21 3v5h-5";

/** Outlines in a box of 24 × 24 for a stroke of 2. Straight lines lie on whole units, so that they stay sharp. */
export const ICON_SHAPES = {
  home: "M3 10.5L12 3l9 7.5V19a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2ZM9 21v-6h6v6",
  matches:
    "M6 2h12v7a6 6 0 0 1-12 0ZM6 4H4.5a2.5 2.5 0 0 0 0 5H6M18 4h1.5a2.5 2.5 0 0 1 0 5H18M10 15v2c0 2.5-3 2-3 5M14 15v2c0 2.5 3 2 3 5M4 22h16",
  shorts:
    "M14.01 3.45a1 1 0 0 0-1.77-.77L4.66 12.38A1 1 0 0 0 5.45 14h4.38a1 1 0 0 1 .99 1.15l-.83 5.4a1 1 0 0 0 1.77.77l7.58-9.7a1 1 0 0 0-.79-1.62h-4.38a1 1 0 0 1-.99-1.15Z",
  account: `${circle(12, 8, 5)}M4 21a8 8 0 0 1 16 0`,
  back: "M15 18l-6-6 6-6",
  lock: "M5 11h14v10H5ZM8 11V7a4 4 0 0 1 8 0v4",
  pencil: "M16.5 3.5a2.83 2.83 0 0 1 4 4L7.5 20.5 2 22l1.5-5.5ZM14 6l4 4",
  trash: "M3 6h18M5 6v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V6M8 6V4a2 2 0 0 1 2-2h4a2 2 0 0 1 2 2v2",
  moon: "M12 3a9 9 0 1 0 9 9 6.4 6.4 0 0 1-9-9Z",
  chevron: "M9 18l6-6-6-6",
  "chevron-down": "M6 9l6 6 6-6",
  search: `${circle(11, 11, 7)}M16.5 16.5L20 20`,
  live: `${circle(12, 12, 2)}M16.24 7.76a6 6 0 0 1 0 8.48M19.07 4.93a10 10 0 0 1 0 14.14M7.76 16.24a6 6 0 0 1 0-8.48M4.93 19.07a10 10 0 0 1 0-14.14`,
  tv: `${box(2, 7, 20, 14, 2)}M7 2l5 5 5-5`,
  download: "M12 3v12M7 10l5 5 5-5M4 15v4a2 2 0 0 0 2 2h12a2 2 0 0 0 2-2v-4",
  cast: `M2 7V6a2 2 0 0 1 2-2h16a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2h-5M2 11a9 9 0 0 1 9 9M2 15a5 5 0 0 1 5 5${dot(2, 20)}`,
  plus: "M12 5v14M5 12h14",
  check: "M4 12l5 5L20 6",
  "arrow-down": "M12 5v14M6 13l6 6 6-6",
  offline: `${dot(12, 20)}M8.17 16.79a5 5 0 0 1 3.31-1.76M4.34 13.57a10 10 0 0 1 2.97-2.4M14.42 10.3a10 10 0 0 1 5.24 3.27M2 2l20 20`,
  play: "M6 4.84a1.5 1.5 0 0 1 2.26-1.29l12.13 7.16a1.5 1.5 0 0 1 0 2.58L8.26 20.45A1.5 1.5 0 0 1 6 19.16Z",
  pause: box(6, 4, 4, 16, 1) + box(14, 4, 4, 16, 1),
  muted: `${SPEAKER}M16 9l6 6M22 9l-6 6`,
  volume: `${SPEAKER}M15.54 8.46a5 5 0 0 1 0 7.08M19.07 4.93a10 10 0 0 1 0 14.14`,
  eye: `M2 12c2.2-4.3 5.8-7 10-7s7.8 2.7 10 7c-2.2 4.3-5.8 7-10 7S4.2 16.3 2 12Z${circle(12, 12, 3)}`,
  "eye-off":
    "M14.44 18.68C13.66 18.89 12.84 19 12 19 7.8 19 4.2 16.3 2 12c.66-1.29 1.45-2.44 2.34-3.41M9.56 5.32C10.34 5.11 11.16 5 12 5c4.2 0 7.8 2.7 10 7-.66 1.29-1.45 2.44-2.34 3.41M9.18 13.03a3 3 0 0 0 1.79 1.79M2 2l20 20",
  alert: `${circle(12, 12, 10)}M12 8v4${dot(12, 16)}`,
  info: `${circle(12, 12, 10)}M12 12v4${dot(12, 8)}`,
  warning: `M10.26 4a2 2 0 0 1 3.48 0l7.88 14.02A2 2 0 0 1 19.88 21H4.12a2 2 0 0 1-1.74-2.98ZM12 9v4${dot(12, 17)}`,
  share: "M12 15V3M7 8l5-5 5 5M5 13v6a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2v-6",
  close: "M6 6l12 12M18 6L6 18",
  backspace: "M19 5H8l-6 7 6 7h11a2 2 0 0 0 2-2V7a2 2 0 0 0-2-2ZM12 9l6 6M18 9l-6 6",
  phone: `${box(6, 2, 12, 20, 2.5)}M11 18h2`,
  globe: `${circle(12, 12, 9)}M3 12h18M12 3a14 14 0 0 1 0 18M12 3a14 14 0 0 0 0 18`,
  bell: "M6 9a6 6 0 0 1 12 0c0 4.5 1.2 6.3 3 8H3c1.8-1.7 3-3.5 3-8ZM10 21a2.6 2.6 0 0 0 4 0",
  restart: BACKWARDS,
  replay10: `${BACKWARDS}M10 10v5${box(12.5, 10, 4, 5, 2)}`,
  forward10: `${FORWARDS}M8 10v5${box(10.5, 10, 4, 5, 2)}`,
  captions: `${box(3, 5, 18, 14, 2)}M10.41 10.59a2 2 0 1 0 0 2.82M17.41 10.59a2 2 0 1 0 0 2.82`,
  "skip-next":
    "M5 5.46a1.5 1.5 0 0 1 2.35-1.23l9 6.54a1.5 1.5 0 0 1 0 2.46l-9 6.54A1.5 1.5 0 0 1 5 18.54ZM20 4v16",
  chapters: "M4 6h16M4 12h16M4 18h10",
  gauge: "M3.34 19a10 10 0 1 1 17.32 0M12 14l4-4",
  calendar: `${box(3, 5, 18, 16, 2)}M8 3v4M16 3v4M3 10h18`,
  clock: `${circle(12, 12, 9)}M12 7v5l3 2`,
  trend: "M3 17l6-6 4 4 8-8M15 7h6v6",
  filters: "M4 6h16M7 12h10M10 18h4",
  key: `${circle(7.5, 15.5, 5.5)}M11.4 11.6L21 2M15.5 7.5l3 3L22 7l-3-3`,
} as const;

export type IconName = keyof typeof ICON_SHAPES;
