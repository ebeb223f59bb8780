import { clamp } from "vyx-common/models/values";

/** For text that is laid out but not seen. */
export const CLEAR_INK = "rgba(255, 255, 255, 0)";

function channelsOf(colour: string): number[] {
  const digits = colour.trim().replace(/^#/, "");
  const hex = digits.length === 3 ? digits.replace(/./g, "$&$&") : digits;
  if (!/^[0-9a-f]{6}$/i.test(hex)) throw new Error(`Not an opaque hex colour: ${colour}`);
  return [0, 2, 4].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));
}

/** An opaque hex colour made translucent. */
export const withAlpha = (colour: string, alpha: number): string =>
  `rgba(${[...channelsOf(colour), clamp(alpha, 0, 1)].join(", ")})`;
