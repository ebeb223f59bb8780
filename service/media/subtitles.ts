const MPEG_UNITS = 90_000;
const MPEG_WRAP = 2 ** 33;

const LINES: Record<string, string> = { en: "English subtitles", ar: "ترجمة عربية" };

const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, "0");

/** One line that names the time from which it shows. */
export function subtitleText(language: string, startSec: number, seconds: number): string {
  const time = `${Math.floor(startSec / 3600) % 24}:${twoDigits((startSec / 60) % 60)}:${twoDigits(startSec % 60)}`;
  return [
    "WEBVTT",
    `X-TIMESTAMP-MAP=MPEGTS:${(startSec * MPEG_UNITS) % MPEG_WRAP},LOCAL:00:00:00.000`,
    "",
    `00:00:00.000 --> 00:00:${twoDigits(seconds - 1)}.500`,
    `${LINES[language]} ${time}`,
    "",
  ].join("\n");
}
