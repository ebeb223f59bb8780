import { countLabel, type Locale, type Translate } from "../../i18n";
import type { PersonalRowItem } from "../content";
import type { CardRemoval } from "./card-removal";
import { type MyStuffTab, type MyStuffTabKey, tabOf } from "./my-stuff-tabs";

export function tabLabel({ label }: MyStuffTab, count: number | undefined, t: Translate): string {
  const name = t(label);
  return count === undefined ? name : t("mystuff.tabCount", { name, n: count });
}

export const myStuffCountLabel = (count: number, locale: Locale, t: Translate): string =>
  countLabel("mystuff.count", count, locale, t);

type Named = Pick<PersonalRowItem, "name">;

const titleInTab = ({ name }: Named, tab: MyStuffTabKey, t: Translate) => ({
  title: name,
  tab: t(tabOf(tab).label),
});

export const toastMessage = ({ card, tab }: Pick<CardRemoval, "card" | "tab">, t: Translate): string =>
  t("mystuff.removed", titleInTab(card, tab, t));

export const removeLabel = (item: Named, tab: MyStuffTabKey, t: Translate): string =>
  t("mystuff.remove", titleInTab(item, tab, t));

const ORDINALS = ["first", "second"];

/** The test id of one of several cells. */
export const ordinalId = (base: string, index: number, id: string): string =>
  `${base}-${ORDINALS[index] ?? id}`;
