import type { Translate } from "../../i18n";
import type { TitleItem, TitlePage } from "../content";
import type { LocalFirstStore } from "../local-first";
import type { ApiClient } from "../service";

export interface MyListButton {
  inList: boolean;
  label: string;
  /** What a press does, spoken. */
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

/** True when the title is on the list afterwards. */
export const toggleMyListOnDevice = (
  store: Pick<LocalFirstStore, "toggle">,
  titleId: string,
  card?: TitleItem,
): boolean => store.toggle("myList", titleId, card);

export async function toggleMyList(
  api: Pick<ApiClient, "addToMyList" | "removeFromMyList">,
  titleId: string,
  inList: boolean,
): Promise<boolean> {
  await (inList ? api.removeFromMyList(titleId) : api.addToMyList(titleId));
  return !inList;
}
