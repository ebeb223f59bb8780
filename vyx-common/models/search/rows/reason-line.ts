import type { Translate } from "../../../i18n";
import type { Highlight, MatchReason } from "../search-records";

/** Stands for the matched text while its template is translated. */
export const REASON_PLACEHOLDER = "\u0001";
/** Width of a snippet in UTF-16 units. */
export const SNIPPET_CHARS = 56;
/** A cut moves back to the start of its word, but no further than this. */
const WORD_CHARS = 12;

const ELLIPSIS = "…";

export interface Snippet {
  text: string;
  highlight: Highlight;
}

/** The part of a text around its highlight. */
export function snippet(text: string, highlight: Highlight, width: number = SNIPPET_CHARS): Snippet {
  if (text.length <= width) return { text, highlight };
  const { start, end } = highlight;
  const lead = Math.max(0, Math.floor((width - (end - start)) / 3));
  const from = Math.max(0, start - lead);
  const space = text.lastIndexOf(" ", from);
  // The first word has no space before it, but begins where one at -1 would end.
  const cutStart = from > 0 && from - space < WORD_CHARS ? space + 1 : from;
  const cutEnd = Math.min(text.length, Math.max(cutStart + width, end));
  const before = cutStart > 0 ? ELLIPSIS : "";
  const after = cutEnd < text.length ? ELLIPSIS : "";
  const shift = before.length - cutStart;
  return {
    text: before + text.slice(cutStart, cutEnd) + after,
    highlight: { start: start + shift, end: end + shift },
  };
}

/** The text before the highlight, the highlight, and the text after it. */
export function splitHighlight(text: string, highlight?: Highlight): [string, string, string] {
  const { start, end } = highlight ?? { start: 0, end: 0 };
  if (start < 0 || end <= start || end > text.length) return [text, "", ""];
  return [text.slice(0, start), text.slice(start, end), text.slice(end)];
}

/** Says why a row was found. */
export interface ReasonLine {
  before: string;
  text: string;
  highlight?: Highlight;
  after: string;
}

function template({ field, episode }: MatchReason, t: Translate): string {
  const text = REASON_PLACEHOLDER;
  if (field === "name") return t("search.reason.otherName", { text });
  if (field !== "episode") return t(`search.reason.${field}`, { text });
  return t("search.reason.episode", { text, s: episode?.seasonNumber ?? 1, e: episode?.number ?? 1 });
}

export const isOwnName = ({ field, text }: MatchReason, cardName: string): boolean =>
  field === "name" && text === cardName;

export function reasonLine(reason: MatchReason, cardName: string, t: Translate): ReasonLine {
  if (isOwnName(reason, cardName)) return { before: t("search.reason.name"), text: "", after: "" };
  const line = template(reason, t);
  const place = line.indexOf(REASON_PLACEHOLDER);
  if (place < 0) return { before: line, text: "", after: "" };
  return {
    before: line.slice(0, place),
    ...snippet(reason.text, reason.highlight),
    after: line.slice(place + REASON_PLACEHOLDER.length),
  };
}

export const reasonText = ({ before, text, after }: ReasonLine): string => before + text + after;
