import { useIsFocused } from "@react-navigation/native";
import { useMemo, useState, useSyncExternalStore } from "react";
import type { ContentRelease, HeroSlide } from "vyx-common/models/content";
import { heldRelease, heroSlidesNow, onHeldRelease } from "../../app/content/reads";
import { useI18n } from "../../app/locale-provider";
import { useHomeScreenKind } from "./home-kind";
import type { HomeData } from "./use-home-data";
import { useUnchanged } from "./use-unchanged";

const NO_SLIDES: readonly HeroSlide[] = [];

/** The release that the viewer sees. Another one waits until they have left the home. */
function useShownRelease(isShown: boolean): ContentRelease | undefined {
  const held = useSyncExternalStore(onHeldRelease, heldRelease);
  const [shown, setShown] = useState(held);
  if (!isShown && shown !== held) setShown(held);
  return shown;
}

/** The modern home's hero slides; none for the classic home. */
export function useReleaseSlides(
  { shown, blocks, policy }: Pick<HomeData, "shown" | "blocks" | "policy">,
  platform: Parameters<typeof heroSlidesNow>[1],
): readonly HeroSlide[] {
  const { locale } = useI18n();
  const isFocused = useIsFocused();
  const release = useShownRelease(isFocused && shown !== undefined);
  const isModern = useHomeScreenKind() === "modernHomeScreen" && shown !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: who may see a slide, and until when, changes with these.
  const slides = useMemo(
    () => (isModern && release ? heroSlidesNow("home", platform, release) : NO_SLIDES),
    [isModern, platform, release, shown, blocks, policy, locale],
  );
  return useUnchanged(slides);
}
