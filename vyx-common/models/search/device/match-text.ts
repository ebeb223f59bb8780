import type { Highlight } from "../search-records";
import { type FoldedQuery, foldMapped } from "./fold-text";

/** The definite article, which stands before its word without a space. */
export const ARABIC_ARTICLE = "ال";

/** Where a word of a folded text starts with the needle, also behind the Arabic article; −1 when none does. */
function wordStart(text: string, needle: string): number {
  // Most texts hold no such letters at all.
  if (!text.includes(needle)) return -1;
  if (text.startsWith(needle)) return 0;
  const afterSpace = text.indexOf(` ${needle}`);
  if (afterSpace >= 0) return afterSpace + 1;
  if (text.startsWith(ARABIC_ARTICLE + needle)) return ARABIC_ARTICLE.length;
  const afterArticle = text.indexOf(` ${ARABIC_ARTICLE}${needle}`);
  return afterArticle < 0 ? -1 : afterArticle + 1 + ARABIC_ARTICLE.length;
}

/** 3 the whole text, 2 its beginning, 1 every word at a word's start, 0 no match. */
export type MatchTier = 0 | 1 | 2 | 3;

export function tierOf(text: string, query: FoldedQuery): MatchTier {
  if (!text || !query.text) return 0;
  if (text === query.text) return 3;
  if (text.startsWith(query.text)) return 2;
  return query.words.every((word) => wordStart(text, word) >= 0) ? 1 : 0;
}

/** The part of an unfolded text that matched: the whole query, else its first word. */
export function highlightOf(source: string, query: FoldedQuery): Highlight | undefined {
  const { text, starts, ends } = foldMapped(source);
  for (const needle of [query.text, query.words[0]]) {
    if (!needle) continue;
    const position = wordStart(text, needle);
    const start = starts[position];
    const end = ends[position + needle.length - 1];
    if (start !== undefined && end !== undefined) return { start, end };
  }
  return undefined;
}
