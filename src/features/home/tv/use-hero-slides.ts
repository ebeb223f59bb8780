import { useEffect, useMemo, useState } from "react";
import type { HeroSlide } from "vyx-common/models/content";
import { useI18n } from "../../../app/locale-provider";
import { heroSlidesNow } from "../../../app/reads";
import { timers } from "../../../platform/timers";
import { remoteKeyCount } from "../../../tv/remote";
import { useHomeScreenKind } from "../home-kind";
import type { HomeData } from "../use-home-data";
import { useUnchanged } from "../use-unchanged";
import { slideMovesOn, TV_MODERN_HERO } from "./hero-slides";

const NO_SLIDES: readonly HeroSlide[] = [];

/** The slides of the modern home, and the one on show. */
export function useHeroSlides({ shown, blocks }: Pick<HomeData, "shown" | "blocks">, focused: boolean) {
  const { locale } = useI18n();
  const isModern = useHomeScreenKind() === "modernHomeScreen" && shown !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the held release changes together with these.
  const read = useMemo(
    () => (isModern ? heroSlidesNow("home", "android_tv") : NO_SLIDES),
    [isModern, shown, blocks, locale],
  );
  const slides = useUnchanged(read);
  const count = slides.length;
  const [position, setPosition] = useState(0);

  useEffect(() => {
    if (count < 2) return;
    let keysAtLastTick = remoteKeyCount();
    return timers.every(TV_MODERN_HERO.slideMs, () => {
      const keysNow = remoteKeyCount();
      if (slideMovesOn({ count, focused, keysAtLastTick, keysNow })) setPosition((at) => (at + 1) % count);
      keysAtLastTick = keysNow;
    });
  }, [count, focused]);

  const index = count > 0 ? position % count : 0;
  return { slides, index, slide: slides[index] };
}
