import type { Translate } from "vyx-common/i18n";
import type { CardItem } from "vyx-common/models/home";

export const isLabelled = (value: unknown): value is string =>
  typeof value === "string" && value.trim() !== "";

const joined = (...parts: unknown[]) => parts.filter(isLabelled).join(", ");

/** Accessibility label of a card: rank, name and details. */
export function cardLabel({ label, title, rank, meta }: CardItem, t: Translate): string {
  const name = [label, title].find(isLabelled)?.trim() ?? "";
  const base = rank === undefined ? name : `${t("rail.rank", { n: rank })} ${name}`;
  return isLabelled(meta) ? `${base}, ${meta.trim()}` : base;
}

export const stateTileLabel = (title: string | undefined, text: string): string => joined(title, text);

export const controlLabel = (label: string | undefined, fallback: string): string =>
  isLabelled(label) ? label.trim() : fallback;

export const switchProfileLabel = (base: string, extra: string | undefined): string =>
  isLabelled(extra) ? `${base}, ${extra.trim()}` : base;
