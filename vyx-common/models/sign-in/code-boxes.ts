import { typedDigits } from "../../i18n";

export const CODE_LENGTH = 6;

/** One text a box: a digit or nothing. */
export type CodeBoxes = readonly string[];

export interface BoxInput {
  digits: string[];
  /** The box to focus next. */
  focusIdx: number;
  /** The last box written; -1 when the input emptied one. */
  lastFilled: number;
}

/** Writes the text's digits one a box, as far as there are boxes. */
export function fillDigits(digits: CodeBoxes, from: number, text: string, length: number) {
  const written = [...typedDigits(text)].slice(0, Math.max(0, length - from));
  const filled = [...digits];
  filled.splice(from, written.length, ...written);
  return { digits: filled, focusIdx: Math.min(from + written.length, length - 1) };
}

/** Applies the new text of one box to all: it may hold a typed digit or a pasted code. */
export function applyBoxInput(digits: CodeBoxes, focusIdx: number, text: string, length: number): BoxInput {
  const old = digits[focusIdx] ?? "";
  const entered = typedDigits(text);
  if (!entered) {
    const emptied = digits.map((digit, index) => (index === focusIdx ? "" : digit));
    return { digits: emptied, focusIdx, lastFilled: -1 };
  }
  const isAppended = entered.length > old.length && entered.startsWith(old);
  const from = isAppended ? focusIdx + old.length : focusIdx;
  const written = isAppended ? entered.slice(old.length) : entered;
  return {
    ...fillDigits(digits, from, written, length),
    lastFilled: Math.min(from + written.length, length) - 1,
  };
}

export const codeComplete = (digits: CodeBoxes): boolean =>
  digits.length === CODE_LENGTH && digits.every((digit) => /^[0-9]$/.test(digit));

/** Whether an input finished the code, which is then sent by itself. One that changed nothing must not cost a try. */
export const completesCode = (before: CodeBoxes, { digits, lastFilled }: BoxInput): boolean =>
  lastFilled === CODE_LENGTH - 1 &&
  codeComplete(digits) &&
  digits.some((digit, index) => digit !== before[index]);
