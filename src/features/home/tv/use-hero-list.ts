import { useCallback, useEffect, useMemo, useState } from "react";
import type { TitleItem } from "vyx-common/models/content";
import type { HomeHero } from "vyx-common/models/home";
import { getTitle } from "../../../app/content/reads";
import { localFirst, titleCardOf, useMyList } from "../../../app/local-first/local-first";
import { useI18n } from "../../../app/locale-provider";
import { heroListButton, heroTitleId, pressHeroList } from "./hero-list";

/** Reads each title once: the slides come round again and again. */
function useTitleCard(titleId: string | undefined): TitleItem | undefined {
  const [cards, setCards] = useState<Readonly<Record<string, TitleItem>>>({});
  const card = titleId === undefined ? undefined : cards[titleId];
  const isMissing = titleId !== undefined && !card;
  useEffect(() => {
    if (!isMissing) return;
    const request = new AbortController();
    getTitle(titleId, request.signal).then(
      (page) => {
        if (request.signal.aborted) return;
        localFirst().noteTitlePage(page);
        setCards((known) => ({ ...known, [titleId]: titleCardOf(page) }));
      },
      // A mark can also be made without the card.
      () => {},
    );
    return () => request.abort();
  }, [titleId, isMissing]);
  return card;
}

/** The hero's My list button, and what it last said. */
export function useHeroList(hero: HomeHero | undefined) {
  const { t } = useI18n();
  const titleId = hero && heroTitleId(hero);
  const { on, toggle } = useMyList(titleId ?? "", useTitleCard(titleId));
  const [notice, setNotice] = useState<{ titleId?: string; text: string }>();

  const button = useMemo(
    () => (hero ? heroListButton(hero, titleId !== undefined && on, t) : null),
    [hero, titleId, on, t],
  );
  const press = useCallback(() => {
    const key = pressHeroList(titleId, toggle);
    if (key) setNotice({ titleId, text: t(key) });
  }, [titleId, toggle, t]);
  return { button, notice: notice && notice.titleId === titleId ? notice.text : undefined, press };
}
