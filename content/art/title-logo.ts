import { type Canvas, createCanvas } from "@napi-rs/canvas";
import { drawTitle, type Lettering } from "./lettering";
import type { Size } from "./variants";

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

const MARGIN = 4;

/** The title alone in one language, as large as fits, beginning at the edge where that language begins. */
export function drawTitleLogo(lettering: Lettering, lang: "en" | "ar", { w, h }: Size): Canvas {
  const sheet = createCanvas(w, h * 2);
  drawTitle(sheet.getContext("2d"), lettering, { x: w / 2, foot: h * 1.5, w: w * 0.94, h }, lang);
  const ink = inked(sheet);
  const size = Math.min((w - MARGIN * 2) / ink.w, (h - MARGIN * 2) / ink.h);
  const x = lang === "ar" ? w - MARGIN - (ink.x + ink.w) * size : MARGIN - ink.x * size;
  const y = (h - ink.h * size) / 2 - ink.y * size;
  const logo = createCanvas(w, h);
  logo.getContext("2d").drawImage(sheet, x, y, sheet.width * size, sheet.height * size);
  return logo;
}
