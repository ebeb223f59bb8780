import { useMemo } from "react";
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { TitlePage } from "vyx-common/models/content";
import type { HomeRail } from "vyx-common/models/home";
import type { NavTarget } from "vyx-common/models/navigation";
import { useI18n } from "../../../app/locale-provider";
import { Rail } from "../../../ui/cards/rail";
import { RailSkeleton } from "../../../ui/cards/rail-skeleton";
import { tokens } from "../../../ui/theme/tokens";
import { primaryAction, relatedItems } from "../app-title";
import { seasonIn, type TitleState, type TitleStore } from "../title-store";
import { TitleDetails } from "./title-details";
import { TitleEpisodes } from "./title-episodes";
import { TitleHero } from "./title-hero";
import { TitleInfo } from "./title-info";

interface TitleContentProps {
  page: TitlePage;
  state: TitleState;
  title: TitleStore;
  heroHeight: number;
  onScrolled(offset: number): void;
  onPickSeason(): void;
  onOpen(target: NavTarget): void;
}

const RELATED_SHAPE = "portrait-128";

function Related({ page, state: { related }, onOpen }: TitleContentProps) {
  const { t } = useI18n();
  const rail = useMemo<HomeRail | undefined>(
    () =>
      related && {
        id: "related",
        title: t("title.related"),
        shape: RELATED_SHAPE,
        items: relatedItems(page, related.items, t),
        testID: "title-related",
      },
    [page, related, t],
  );
  if (!rail) return <RailSkeleton shape={RELATED_SHAPE} title={t("title.related")} />;
  return rail.items.length > 0 && <Rail rail={rail} onItem={({ target }) => onOpen(target)} />;
}

export function TitleContent(props: TitleContentProps) {
  const { page, state, title, heroHeight, onScrolled, onPickSeason, onOpen } = props;
  const { t } = useI18n();
  const { bottom } = useSafeAreaInsets();
  const { chosen } = state;
  const primary = primaryAction(page, seasonIn(state, page.seasons[0]?.number), t);
  return (
    <ScrollView
      testID="title-scroll"
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        onScrolled(nativeEvent.contentOffset.y)
      }
      contentContainerStyle={[styles.content, { paddingBottom: bottom + tokens.space[8] }]}
    >
      <TitleHero page={page} height={heroHeight} />
      <TitleInfo page={page} primary={primary} onOpen={onOpen} />
      {page.seasons.length > 0 && (
        <TitleEpisodes
          page={page}
          selected={chosen}
          season={chosen === undefined ? undefined : state.seasons[chosen]}
          onPickSeason={onPickSeason}
          onRetry={() => chosen !== undefined && title.retrySeason(chosen)}
          onOpen={onOpen}
        />
      )}
      <TitleDetails page={page} />
      <Related {...props} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { gap: tokens.space[6] } });
