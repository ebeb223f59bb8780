import { useEffect, useState } from "react";
import { timers } from "../../../platform/timers";
import { useScreenReader } from "../../../platform/view/screen-reader";
import { remoteKeyCount } from "../../../tv/remote";
import type { HomeData } from "../use-home-data";
import { useReleaseSlides } from "../use-release-slides";
import { slideMovesOn, TV_MODERN_HERO } from "./hero-slides";

/** The slides of the modern home, and the one on show. */
export function useHeroSlides(data: Pick<HomeData, "shown" | "blocks" | "policy">, focused: boolean) {
  const slides = useReleaseSlides(data, "android_tv");
  const count = slides.length;
  const [position, setPosition] = useState(0);
  const isRead = useScreenReader();

  useEffect(() => {
    if (count < 2 || isRead) return;
    let keysAtLastTick = remoteKeyCount();
    return timers.every(TV_MODERN_HERO.slideMs, () => {
      const keysNow = remoteKeyCount();
      if (slideMovesOn({ count, focused, keysAtLastTick, keysNow })) setPosition((at) => (at + 1) % count);
      keysAtLastTick = keysNow;
    });
  }, [count, focused, isRead]);

  const index = count > 0 ? position % count : 0;
  return { slides, index, slide: slides[index] };
}
