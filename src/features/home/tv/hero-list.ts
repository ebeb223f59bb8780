import type { TextKey, Translate } from "vyx-common/i18n";
import type { HomeHero } from "vyx-common/models/home";

export interface HeroListButton {
  icon: "check" | "plus";
  label: string;
  accessibilityLabel: string;
  selected: boolean;
}

export function heroTitleId({ titleTarget, primary }: HomeHero): string | undefined {
  const ids = [titleTarget, primary?.target].map((target) => target?.params?.titleId);
  return ids.find((id) => typeof id === "string");
}

export const heroListButton = ({ title }: HomeHero, selected: boolean, t: Translate): HeroListButton => ({
  icon: selected ? "check" : "plus",
  label: t("title.myList"),
  accessibilityLabel: t(selected ? "title.myListRemove" : "title.myListAdd", { name: title }),
  selected,
});

/** Toggles the title on My list; returns the message that confirms it. */
export function pressHeroList(titleId: string | undefined, toggle: () => boolean): TextKey | undefined {
  if (titleId === undefined) return undefined;
  return toggle() ? "title.myListAdded" : "title.myListRemoved";
}
