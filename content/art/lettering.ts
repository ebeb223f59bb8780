import type { SKRSContext2D } from "@napi-rs/canvas";
import type { LocalText } from "vyx-common/models/content";
import { faded, mix } from "./kit/colour";
import { apart } from "./kit/stage";
import { HANDS, type Hand, type Letters } from "./typefaces";

export interface Lettering {
  name: LocalText;
  hand: Hand;
  colour: string;
  /** Which script stands first and larger. */
  lead: "en" | "ar";
  /** An outline round every letter, for the youngest. */
  outline?: string;
}

interface Line {
  text: string;
  letters: Letters;
  size: number;
  rtl: boolean;
}

interface Area {
  w: number;
  h: number;
}

const MEASURE = 100;

function write(ctx: SKRSContext2D, letters: Letters, size: number, rtl: boolean) {
  ctx.font = `${size}px "${letters.family}"`;
  ctx.letterSpacing = `${(letters.spacing ?? 0) * size}px`;
  ctx.direction = rtl ? "rtl" : "ltr";
  ctx.textAlign = "center";
  ctx.textBaseline = "alphabetic";
}

/** Every way to set the words in up to `most` lines. */
function settings(words: readonly string[], most: number): string[][] {
  if (words.length === 0) return [[]];
  if (most === 1) return [[words.join(" ")]];
  return words.flatMap((_, at) =>
    settings(words.slice(at + 1), most - 1).map((rest) => [words.slice(0, at + 1).join(" "), ...rest]),
  );
}

/** The lines that fill an area with the largest letters. */
function fitted(
  ctx: SKRSContext2D,
  text: string,
  letters: Letters,
  rtl: boolean,
  area: Area,
  most: number,
): Line[] {
  write(ctx, letters, MEASURE, rtl);
  const shown = letters.capitals ? text.toUpperCase() : text;
  let best = { size: 0, lines: [shown], score: 0 };
  for (const lines of settings(shown.split(" "), most)) {
    const widths = lines.map((line) => ctx.measureText(line).width);
    const widest = Math.max(...widths);
    const size = Math.min((area.w / widest) * MEASURE, area.h / (lines.length * letters.line));
    const score = size * (0.6 + (0.4 * Math.min(...widths)) / widest);
    if (score > best.score) best = { size, lines, score };
  }
  return best.lines.map((line) => ({ text: line, letters, size: best.size, rtl }));
}

const heightOf = (lines: readonly Line[]) =>
  lines.reduce((sum, { size, letters }) => sum + size * letters.line, 0);

/** The lines of a title in both scripts, or in one, within an area. */
function compose(ctx: SKRSContext2D, lettering: Lettering, area: Area, only?: "en" | "ar"): Line[] {
  const [latin, arabic] = HANDS[lettering.hand]();
  const most = only || area.w > area.h * 1.7 ? 2 : 3;
  const set = (lang: "en" | "ar", share: number) =>
    fitted(
      ctx,
      lettering.name[lang],
      lang === "en" ? latin : arabic,
      lang === "ar",
      { w: area.w * (0.55 + share * 0.45), h: area.h * share },
      most,
    );
  if (only) return set(only, 1);
  const second = lettering.lead === "en" ? "ar" : "en";
  return [...set(lettering.lead, 0.6), ...set(second, 0.32)];
}

/**
 * Writes a title so that its last line stands on `foot`: in both scripts and centred on `x`, or in one and beginning where
 * that script begins.
 */
export function drawTitle(
  ctx: SKRSContext2D,
  lettering: Lettering,
  at: { x: number; foot: number } & Area,
  only?: "en" | "ar",
) {
  const lines = compose(ctx, lettering, at, only);
  const gap = only ? 0 : at.h * 0.05;
  let y = at.foot - heightOf(lines) - gap;
  let previous = lines[0]?.letters;
  for (const line of lines) {
    if (line.letters !== previous) y += gap;
    previous = line.letters;
    y += line.size * line.letters.line;
    const x = only ? at.x + startOffset(ctx, line, at.w) : at.x;
    stroke(ctx, lettering, line, x, y - line.size * (line.rtl ? 0.32 : 0.12));
  }
}

/** From the middle of an area to the middle of a line that begins at its edge. */
function startOffset(ctx: SKRSContext2D, { text, letters, size, rtl }: Line, width: number): number {
  write(ctx, letters, size, rtl);
  const offset = (width - ctx.measureText(text).width) / 2;
  return rtl ? offset : -offset;
}

function stroke(ctx: SKRSContext2D, { colour, outline }: Lettering, line: Line, x: number, y: number) {
  const { text, letters, size, rtl } = line;
  apart(ctx, () => {
    write(ctx, letters, size, rtl);
    const ink = ctx.createLinearGradient(0, y - size * 0.8, 0, y + size * 0.1);
    ink.addColorStop(0, mix(colour, "#ffffff", 0.35));
    ink.addColorStop(1, colour);
    if (outline) {
      ctx.lineJoin = "round";
      ctx.lineWidth = size * 0.2;
      ctx.strokeStyle = outline;
      ctx.strokeText(text, x, y + size * 0.035);
    } else {
      ctx.shadowColor = faded("#000000", 0.55);
      ctx.shadowBlur = size * 0.35 * Math.abs(ctx.getTransform().a);
      ctx.shadowOffsetY = size * 0.03;
    }
    ctx.fillStyle = ink;
    ctx.fillText(text, x, y);
  });
}
