import { useMemo } from "react";
import type { TitlePage } from "vyx-common/models/content";
import { titleCardOf, useMyList } from "../../app/local-first/local-first";
import { useI18n } from "../../app/locale-provider";

/** The title's place on My list, and what to say once it has changed. */
export function useTitleList(titleId: string, page: TitlePage | undefined) {
  const { t } = useI18n();
  const card = useMemo(() => page && titleCardOf(page), [page]);
  const { on, toggle } = useMyList(titleId, card);
  return { on, toggle: () => t(toggle() ? "title.myListAdded" : "title.myListRemoved") };
}
