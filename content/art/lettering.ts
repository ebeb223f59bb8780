import { type Canvas, createCanvas, type SKRSContext2D } from "@napi-rs/canvas";
import type { LocalText } from "vyx-common/models/content";
import { faded, mix } from "./kit/colour";
import { apart } from "./kit/stage";
import { HANDS, type Hand, type Letters } from "./typefaces";
import type { Size } from "./variants";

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
  const most = area.w > area.h * 4 ? 1 : area.w > area.h * 1.7 ? 2 : 3;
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

/** Writes a title so that its last line stands on `foot`, centred on `x`; answers where it begins. */
export function drawTitle(
  ctx: SKRSContext2D,
  lettering: Lettering,
  at: { x: number; foot: number } & Area,
  only?: "en" | "ar",
): number {
  const lines = compose(ctx, lettering, at, only);
  const gap = only ? 0 : at.h * 0.05;
  const top = at.foot - heightOf(lines) - gap;
  let y = top;
  let previous = lines[0]?.letters;
  for (const line of lines) {
    if (line.letters !== previous) y += gap;
    previous = line.letters;
    y += line.size * line.letters.line;
    stroke(ctx, lettering, line, at.x, y - line.size * (line.rtl ? 0.32 : 0.12));
  }
  return top;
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

/** The part of a picture that is more than a shadow. */
function inked(canvas: Canvas): { x: number; y: number; w: number; h: number } {
  const { width, height } = canvas;
  const { data } = canvas.getContext("2d").getImageData(0, 0, width, height);
  let [left, top, right, foot] = [width, height, 0, 0];
  for (let at = 3; at < data.length; at += 4) {
    if ((data[at] ?? 0) < 150) continue;
    const [x, y] = [((at - 3) / 4) % width, Math.floor(at / 4 / width)];
    [left, right] = [Math.min(left, x), Math.max(right, x)];
    [top, foot] = [Math.min(top, y), Math.max(foot, y)];
  }
  return { x: left, y: top, w: right - left + 1, h: foot - top + 1 };
}

const LOGO_MARGIN = 6;

/** The title alone in one language, cut to its letters. */
export function drawTitleLogo(lettering: Lettering, lang: "en" | "ar", { w, h }: Size): Canvas {
  const sheet = createCanvas(w, h * 1.6);
  const at = { x: w / 2, foot: h * 1.3, w: w * 0.96, h };
  drawTitle(sheet.getContext("2d"), lettering, at, lang);
  const ink = inked(sheet);
  const logo = createCanvas(ink.w + LOGO_MARGIN * 2, ink.h + LOGO_MARGIN * 2);
  logo.getContext("2d").drawImage(sheet, LOGO_MARGIN - ink.x, LOGO_MARGIN - ink.y);
  return logo;
}
