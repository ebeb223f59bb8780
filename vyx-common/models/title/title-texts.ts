import { countLabel, formatDayShort, isTextKey, type Locale, type Translate } from "../../i18n";
import type { TitlePage } from "../content";
import { runtimeLabel, SEPARATOR } from "../home";

export interface DetailRow {
  key: "rating" | "genres" | "audio" | "subtitles" | "available";
  label: string;
  value: string;
}

const listed = (names: readonly string[], locale: Locale) => names.join(locale === "ar" ? "، " : ", ");

/** Year, genre, and how long it takes. */
export function metaLine(page: TitlePage, locale: Locale, t: Translate): string {
  const { titleKind, year, genreNames, runtimeMin, seasons } = page;
  const length =
    titleKind === "film"
      ? runtimeMin && runtimeLabel(runtimeMin, t)
      : seasons.length > 0 && countLabel("title.seasons", seasons.length, locale, t);
  return [year, genreNames[0], length].filter(Boolean).join(SEPARATOR);
}

export function languageName(code: string, t: Translate): string {
  const key = `title.lang.${code.toLowerCase()}`;
  return isTextKey(key) ? t(key) : code.toUpperCase();
}

export const languageList = (codes: readonly string[], locale: Locale, t: Translate): string =>
  listed(
    codes.map((code) => languageName(code, t)),
    locale,
  );

export function languagesLine(page: TitlePage, locale: Locale, t: Translate): string | undefined {
  const { audioTracks, subtitles } = page;
  const lines = [
    audioTracks.length > 0 && t("title.audioLine", { list: languageList(audioTracks, locale, t) }),
    subtitles.length > 0 && t("title.subtitlesLine", { list: languageList(subtitles, locale, t) }),
  ];
  return lines.filter(Boolean).join(SEPARATOR) || undefined;
}

export function detailRows(page: TitlePage, locale: Locale, t: Translate): DetailRow[] {
  const { rating = "", genreNames, audioTracks, subtitles, availableUntil } = page;
  const rows: DetailRow[] = [
    { key: "rating", label: t("title.rating"), value: rating },
    { key: "genres", label: t("title.genres"), value: listed(genreNames, locale) },
    { key: "audio", label: t("title.audio"), value: languageList(audioTracks, locale, t) },
    { key: "subtitles", label: t("title.subtitles"), value: languageList(subtitles, locale, t) },
    {
      key: "available",
      label: t("title.availableUntil"),
      value: availableUntil ? formatDayShort(availableUntil, locale) : "",
    },
  ];
  return rows.filter(({ key, value }) => key === "rating" || value !== "");
}
