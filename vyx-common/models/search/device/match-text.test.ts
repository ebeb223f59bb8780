import { describe, expect, it } from "vitest";
import { foldMapped, foldQuery, foldText } from "./fold-text";
import { highlightOf, tierOf } from "./match-text";

describe("folding", () => {
  it.each([
    ["CAFÉ du  Nord!", "cafe du nord"],
    ["أحمد، إلى آخرة", "احمد الي اخره"],
    ["كِتَابٌ", "كتاب"],
    ["رمـــال", "رمال"],
    ["night‌fall", "night fall"],
    ["٧ Days", "٧ days"],
    ["…", ""],
  ])("reads %s as %s", (text, folded) => {
    expect(foldText(text)).toBe(folded);
    expect(foldMapped(text).text).toBe(folded);
  });
});

describe("a match", () => {
  it.each([
    ["cafe", "Café", 3, "Café"],
    ["nigh", "Night Shift", 2, "Nigh"],
    ["shift night", "Night Shift", 1, "Shift"],
    ["night shift", "The Night — Shift", 1, "Night — Shift"],
    ["بحر", "البحر", 1, "بحر"],
    ["بحر", "ليل البحر", 1, "بحر"],
    ["ight", "Night Shift", 0, undefined],
    ["", "Night Shift", 0, undefined],
  ])("of «%s» in «%s» has tier %i and shows «%s»", (query, text, tier, shown) => {
    const folded = foldQuery(query);
    const highlight = highlightOf(text, folded);
    expect(tierOf(foldText(text), folded)).toBe(tier);
    expect(highlight && text.slice(highlight.start, highlight.end)).toBe(shown);
  });
});
