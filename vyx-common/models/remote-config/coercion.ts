import type { WholeRange } from "./catalogue";

const ON: readonly string[] = ["1", "true", "on"];
const OFF: readonly string[] = ["0", "false", "off"];

export function asToggle(value: unknown): boolean | undefined {
  if (typeof value === "boolean") return value;
  const text = asText(value)?.toLowerCase() ?? "";
  if (ON.includes(text)) return true;
  return OFF.includes(text) ? false : undefined;
}

export function asText(value: unknown): string | undefined {
  return typeof value === "string" ? value.trim() || undefined : undefined;
}

export function asWholeNumber(value: unknown, range?: WholeRange): number | undefined {
  const digits = asText(value);
  const number = digits && /^[0-9]+$/.test(digits) ? Number(digits) : value;
  if (typeof number !== "number" || !Number.isSafeInteger(number)) return undefined;
  return range && (number < range.min || number > range.max) ? undefined : number;
}
