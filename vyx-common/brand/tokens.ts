/** Lengths are layout units, durations ms, letter spacings fractions of the font size. */
export type Bezier = readonly [x1: number, y1: number, x2: number, y2: number];

export interface TypographyToken {
  fontSize: number;
  lineHeight: number;
  fontWeight: number;
  letterSpacing: number;
  family: FontFamily;
}

export interface ShadowShape {
  offsetX: number;
  offsetY: number;
  blur: number;
  color: string;
}

export type FontFamily = "sans" | "arabic" | "mono";
export type ColourMode = "dark" | "light";

export const fontFamilies: Readonly<Record<FontFamily, string>> = {
  sans: "IBM Plex Sans",
  arabic: "IBM Plex Sans Arabic",
  mono: "IBM Plex Mono",
};

const color = {
  ground: "#151311",
  surface: "#1d1a17",
  raised: "#262220",
  line: "#3a342e",
  ink: "#ece7df",
  muted: "#b3a99b",
  faint: "#857b6e",
  brand: "#8fa9cf",
  "brand-strong": "#b7c8e2",
  "on-brand": "#151311",
  "brand-soft": "#243650",
  accent: "#d19469",
  "on-accent": "#151311",
  "accent-soft": "#3d2a1d",
  success: "#7fb894",
  warning: "#d9ad55",
  danger: "#d47a6f",
  focus: "#8fa9cf",
  "tile-lapis": "#7a9cc9",
  "tile-copper": "#d19469",
  "tile-verdigris": "#7fbdb6",
  "tile-plum": "#b394b6",
  "tile-olive": "#aab573",
  "tile-slate": "#9fb0bb",
  scrim: "rgba(21, 19, 17, 0.72)",
  "scrim-strong": "rgba(21, 19, 17, 0.88)",
  "player-chrome": "rgba(21, 19, 17, 0.84)",
  "on-player": "#ece7df",
  "progress-track": "#4a433c",
  "progress-fill": "#8fa9cf",
  live: "#d19469",
  "on-live": "#151311",
  "on-accent-soft": "#d19469",
  kids: "#7fbdb6",
  "on-kids": "#151311",
  "rating-badge": "#332e2a",
  "card-hover": "#2f2a27",
  skeleton: "#2c2825",
};

export type Palette = Readonly<Record<keyof typeof color, string>>;

const colorLight: Palette = {
  ground: "#f4f1ec",
  surface: "#ebe6de",
  raised: "#ffffff",
  line: "#d5cdc0",
  ink: "#1e1a16",
  muted: "#5e564c",
  faint: "#8a8073",
  brand: "#1f3a5f",
  "brand-strong": "#142741",
  "on-brand": "#f4f1ec",
  "brand-soft": "#d9e1ee",
  accent: "#9d5f36",
  "on-accent": "#f4f1ec",
  "accent-soft": "#efdccd",
  success: "#2f6b4b",
  warning: "#8a6418",
  danger: "#9b3d33",
  focus: "#1f3a5f",
  "tile-lapis": "#2f5585",
  "tile-copper": "#b3744a",
  "tile-verdigris": "#3d8a83",
  "tile-plum": "#6f4e73",
  "tile-olive": "#6e7a3f",
  "tile-slate": "#5a6b7d",
  scrim: "rgba(244, 241, 236, 0.8)",
  "scrim-strong": "rgba(244, 241, 236, 0.92)",
  "player-chrome": "rgba(21, 19, 17, 0.84)",
  "on-player": "#ece7df",
  "progress-track": "#d5cdc0",
  "progress-fill": "#1f3a5f",
  live: "#9d5f36",
  "on-live": "#f4f1ec",
  "on-accent-soft": "#83492a",
  kids: "#2f6e68",
  "on-kids": "#f4f1ec",
  "rating-badge": "#e4ddd2",
  "card-hover": "#faf8f4",
  skeleton: "#e4ded4",
};

const type = (
  fontSize: number,
  lineHeight: number,
  fontWeight: number,
  family: FontFamily,
  letterSpacing = 0,
): TypographyToken => ({ fontSize, lineHeight, fontWeight, letterSpacing, family });

const typography = {
  "display-xl": type(64, 68, 600, "sans", -0.02),
  "display-lg": type(48, 52, 600, "sans", -0.015),
  "display-md": type(36, 40, 500, "sans", -0.01),
  title: type(24, 30, 500, "sans"),
  heading: type(20, 26, 500, "sans"),
  "body-lg": type(18, 26, 400, "sans"),
  body: type(16, 24, 400, "sans"),
  label: type(14, 18, 500, "sans"),
  caption: type(13, 18, 400, "sans"),
  code: type(13, 20, 400, "mono"),
  "ar-display": type(44, 56, 600, "arabic"),
  "ar-title": type(22, 32, 500, "arabic"),
  "ar-body": type(16, 28, 400, "arabic"),
  "ar-label": type(14, 22, 500, "arabic"),
  "tv-title": type(48, 56, 600, "sans"),
  "tv-heading": type(32, 40, 500, "sans"),
  "tv-body": type(28, 36, 400, "sans"),
  "tv-label": type(24, 30, 500, "sans"),
  "rail-title": type(22, 28, 500, "sans"),
  "poster-title": type(16, 20, 500, "sans"),
  meta: type(14, 20, 400, "sans"),
  badge: type(13, 16, 500, "sans"),
  score: type(32, 36, 500, "sans"),
  timecode: type(14, 20, 400, "mono"),
  "tv-timecode": type(24, 32, 400, "mono"),
  "ar-rail-title": type(20, 32, 500, "arabic"),
  "ar-poster-title": type(16, 26, 500, "arabic"),
  "ar-meta": type(14, 24, 400, "arabic"),
};

const space = { 0: 0, 1: 4, 2: 8, 3: 12, 4: 16, 6: 24, 8: 32, 12: 48, 16: 64, 24: 96 };

const size = {
  "card-w-portrait": 160,
  "card-w-landscape": 288,
  "card-w-portrait-tv": 240,
  "card-w-landscape-tv": 400,
  "hero-h": 560,
  "target-min": 44,
};

const radius = { sm: 4, md: 8, lg: 12, xl: 20, pill: 999 };

export const shadowShapes = {
  float: {
    dark: { offsetX: 0, offsetY: 8, blur: 24, color: "rgba(0, 0, 0, 0.5)" },
    light: { offsetX: 0, offsetY: 8, blur: 24, color: "rgba(30, 26, 22, 0.14)" },
  },
  dialog: {
    dark: { offsetX: 0, offsetY: 24, blur: 64, color: "rgba(0, 0, 0, 0.6)" },
    light: { offsetX: 0, offsetY: 24, blur: 64, color: "rgba(30, 26, 22, 0.2)" },
  },
} satisfies Record<string, Record<ColourMode, ShadowShape>>;

const px = (length: number) => (length === 0 ? "0" : `${length}px`);

const boxShadow = ({ offsetX, offsetY, blur, color }: ShadowShape) =>
  `${px(offsetX)} ${px(offsetY)} ${px(blur)} ${color}`;

const boxShadows = (shadow: Record<ColourMode, ShadowShape>): Record<ColourMode, string> => ({
  dark: boxShadow(shadow.dark),
  light: boxShadow(shadow.light),
});

const easing = {
  settle: [0.2, 0, 0, 1],
  exit: [0.4, 0, 1, 1],
  "tv-focus": [0.25, 0.1, 0.25, 1],
  pulse: [0.4, 0, 0.6, 1],
} satisfies Record<string, Bezier>;

const duration = { fast: 120, base: 200, slow: 320, logo: 640, hero: 960, stagger: 40, pulse: 2400 };

export interface DesignTokens {
  name: string;
  version: number;
  color: Palette;
  colorLight: Palette;
  font: Readonly<Record<FontFamily, string>>;
  typography: Readonly<Record<keyof typeof typography, TypographyToken>>;
  space: Readonly<Record<keyof typeof space, number>>;
  size: Readonly<Record<keyof typeof size, number>>;
  radius: Readonly<Record<keyof typeof radius, number>>;
  shadow: Readonly<Record<keyof typeof shadowShapes, Readonly<Record<ColourMode, string>>>>;
  motion: {
    duration: Readonly<Record<keyof typeof duration, number>>;
    easing: Readonly<Record<keyof typeof easing, Bezier>>;
  };
  scale: { "tv-focus": number };
}

export const vyxCommonTokens: DesignTokens = {
  name: "Pandovira",
  version: 1,
  color,
  colorLight,
  font: {
    sans: `"${fontFamilies.sans}", "${fontFamilies.arabic}", system-ui, sans-serif`,
    arabic: `"${fontFamilies.arabic}", "${fontFamilies.sans}", system-ui, sans-serif`,
    mono: `"${fontFamilies.mono}", ui-monospace, monospace`,
  },
  typography,
  space,
  size,
  radius,
  shadow: { float: boxShadows(shadowShapes.float), dialog: boxShadows(shadowShapes.dialog) },
  motion: { duration, easing },
  scale: { "tv-focus": 1.06 },
};
