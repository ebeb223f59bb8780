import { isRecord } from "vyx-common/models/values";

/** Records are merged member by member; anything else in the patch replaces what was there. */
export function merged<T>(base: T, patch: unknown): T {
  if (!isRecord(base) || !isRecord(patch)) return patch as T;
  const result: Record<string, unknown> = { ...base };
  for (const [name, value] of Object.entries(patch)) result[name] = merged(result[name], value);
  return result as T;
}
