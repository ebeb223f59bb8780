export type JsonRecord = Record<string, unknown>;

export const isRecord = (value: unknown): value is JsonRecord =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** Records are merged member by member; anything else in the patch replaces what was there. */
export function merged<T>(base: T, patch: unknown): T {
  if (!isRecord(base) || !isRecord(patch)) return patch as T;
  const result: JsonRecord = { ...base };
  for (const [name, value] of Object.entries(patch)) result[name] = merged(result[name], value);
  return result as T;
}
