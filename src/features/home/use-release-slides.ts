import { useMemo } from "react";
import type { HeroSlide } from "vyx-common/models/content";
import { heroSlidesNow } from "../../app/content/reads";
import { useI18n } from "../../app/locale-provider";
import { useHomeScreenKind } from "./home-kind";
import type { HomeData } from "./use-home-data";
import { useUnchanged } from "./use-unchanged";

const NO_SLIDES: readonly HeroSlide[] = [];

/** The modern home's hero slides; none for the classic home. */
export function useReleaseSlides(
  { shown, blocks, policy }: Pick<HomeData, "shown" | "blocks" | "policy">,
  platform: Parameters<typeof heroSlidesNow>[1],
): readonly HeroSlide[] {
  const { locale } = useI18n();
  const isModern = useHomeScreenKind() === "modernHomeScreen" && shown !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the held release changes together with these.
  const slides = useMemo(
    () => (isModern ? heroSlidesNow("home", platform) : NO_SLIDES),
    [isModern, platform, shown, blocks, policy, locale],
  );
  return useUnchanged(slides);
}
