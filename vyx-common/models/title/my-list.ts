import type { Translate } from "../../i18n";
import type { TitlePage } from "../content";

export interface MyListButton {
  inList: boolean;
  label: string;
  /** What a press does, for screen readers. */
  action: string;
}

export const myListButton = (
  { name }: Pick<TitlePage, "name">,
  inList: boolean,
  t: Translate,
): MyListButton => ({
  inList,
  label: t("title.myList"),
  action: t(inList ? "title.myListRemove" : "title.myListAdd", { name }),
});
