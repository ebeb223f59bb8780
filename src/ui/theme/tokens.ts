import {
  type ColourMode,
  fontFamilies,
  type ShadowShape,
  shadowShapes,
  vyxCommonTokens,
} from "vyx-common/brand";

type Camel<Key> = Key extends `${infer Head}-${infer Tail}` ? `${Head}${Capitalize<Camel<Tail>>}` : Key;
type Snake<Key> = Key extends `${infer Head}-${infer Tail}` ? `${Head}_${Snake<Tail>}` : Key;
type CamelKeys<Values> = { readonly [Key in keyof Values as Camel<Key>]: Values[Key] };
type SnakeKeys<Values> = { readonly [Key in keyof Values as Snake<Key>]: Values[Key] };

const camelKey = (key: string): string =>
  key.replace(/-([a-z])/g, (_, letter: string) => letter.toUpperCase());

const renamed = (values: object, rename: (key: string) => string) =>
  Object.fromEntries(Object.entries(values).map(([key, value]) => [rename(key), value]));

const camelKeys = <Values extends object>(values: Values) => renamed(values, camelKey) as CamelKeys<Values>;
const snakeKeys = <Values extends object>(values: Values) =>
  renamed(values, (key) => key.replaceAll("-", "_")) as SnakeKeys<Values>;

const withoutBlanks = (shadow: ShadowShape): ShadowShape => ({
  ...shadow,
  color: shadow.color.replaceAll(" ", ""),
});

const bothModes = (shadow: Record<ColourMode, ShadowShape>) => ({
  dark: withoutBlanks(shadow.dark),
  light: withoutBlanks(shadow.light),
});

const { name, version, color, colorLight, typography, space, size, radius, motion, scale } = vyxCommonTokens;

/** The library's design tokens under the names that components use. */
export const tokens = {
  name,
  version,
  color: camelKeys(color),
  colorLight: camelKeys(colorLight),
  font: { family: fontFamilies },
  typography: snakeKeys(typography),
  space,
  size: camelKeys(size),
  radius,
  shadow: { float: bothModes(shadowShapes.float), dialog: bothModes(shadowShapes.dialog) },
  motion: { duration: motion.duration, easing: camelKeys(motion.easing) },
  scale: camelKeys(scale),
};

export type DesignTokens = typeof tokens;
export type Palette = DesignTokens["color"];
export type ColourName = keyof Palette;
export type TypeRole = keyof DesignTokens["typography"];
