import type { TextKey } from "../../brand/strings/en";
import type { Profile } from "../service/me";

export interface LimitLabel {
  key: TextKey;
  vars?: Readonly<Record<string, number>>;
}

export function limitLabel(dailyLimitMin: number | null): LimitLabel {
  if (dailyLimitMin === null) return { key: "profile.limitNone" };
  if (dailyLimitMin === 60) return { key: "profile.limitHour" };
  if (dailyLimitMin % 60 === 0) return { key: "profile.limitHours", vars: { hours: dailyLimitMin / 60 } };
  return { key: "profile.limitMin", vars: { min: dailyLimitMin } };
}

/** Accessibility label of a profile's tile. */
export function tileLabelKey({ kind, hasPin }: Pick<Profile, "kind" | "hasPin">, editing: boolean): TextKey {
  if (kind === "kids") return editing ? "whos.editKids" : "whos.kids";
  if (editing) return "whos.edit";
  return hasPin ? "whos.locked" : "whos.profile";
}
