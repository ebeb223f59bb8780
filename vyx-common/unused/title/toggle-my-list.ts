import type { TitleItem } from "../../models/content";
import type { LocalFirstStore } from "../../models/local-first";
import type { ApiClient } from "../../models/service";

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
