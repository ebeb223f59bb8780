// Arabic letters that writers use for one another.
const UNIFIED: Readonly<Record<string, string>> = { ٱ: "ا", ى: "ي", ة: "ه" };
const TATWEEL = "ـ";

const foldedCharacters = new Map<string, string>();

function foldBeyondAscii(character: string): string {
  const bare = character
    .normalize("NFD")
    .replace(/\p{M}/gu, "")
    .replaceAll(TATWEEL, "")
    .toLowerCase()
    .replace(/[ٱىة]/g, (letter) => UNIFIED[letter] ?? letter);
  foldedCharacters.set(character, bare);
  return bare;
}

/** One character as it is searched for: lower case, without marks, Arabic variants unified. May be empty. */
export function foldChar(character: string): string {
  return character <= "\u007f"
    ? character.toLowerCase()
    : (foldedCharacters.get(character) ?? foldBeyondAscii(character));
}

/** A text's letters and digits as they are searched for, its words a single space apart. */
export function foldText(text: string): string {
  let folded = "";
  for (const character of text) folded += foldChar(character);
  return folded.replace(/[^\p{L}\p{N}]+/gu, " ").trim();
}

export interface FoldedQuery {
  text: string;
  words: readonly string[];
}

export function foldQuery(text: string): FoldedQuery {
  const folded = foldText(text);
  return { text: folded, words: folded ? folded.split(" ") : [] };
}

export interface MappedText {
  text: string;
  /** For each unit of `text`, where its character starts and ends in the source. */
  starts: readonly number[];
  ends: readonly number[];
}

/** `foldText` with the way back to the source. */
export function foldMapped(source: string): MappedText {
  let text = "";
  const starts: number[] = [];
  const ends: number[] = [];
  let separator: { start: number; end: number } | undefined;
  let start = 0;

  const add = (unit: string, from: number, to: number) => {
    text += unit;
    for (let index = 0; index < unit.length; index++) {
      starts.push(from);
      ends.push(to);
    }
  };

  for (const character of source) {
    const end = start + character.length;
    for (const piece of foldChar(character)) {
      if (!/[\p{L}\p{N}]/u.test(piece)) {
        separator ??= { start, end };
        continue;
      }
      if (separator && text) add(" ", separator.start, separator.end);
      separator = undefined;
      add(piece, start, end);
    }
    start = end;
  }
  return { text, starts, ends };
}
