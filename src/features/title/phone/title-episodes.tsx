import { StyleSheet, Text, View } from "react-native";
import type { TitlePage } from "vyx-common/models/content";
import type { NavTarget } from "vyx-common/models/navigation";
import { seasonLabel, seasonNote } from "vyx-common/models/title";
import { useI18n } from "../../../app/locale-provider";
import { Icon } from "../../../ui/controls/icon";
import { PressArea } from "../../../ui/controls/press-area";
import { ErrorState } from "../../../ui/status/error-state";
import { Skeleton } from "../../../ui/status/skeleton";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { episodeRow } from "../app-title";
import type { SeasonState } from "../title-store";
import { EPISODE_HEIGHT, EpisodeRow } from "./episode-row";

interface TitleEpisodesProps {
  page: TitlePage;
  /** The number of the season on show. */
  selected: number | undefined;
  season: SeasonState | undefined;
  onPickSeason(): void;
  onRetry(): void;
  onOpen(target: NavTarget): void;
}

function SeasonPicker({ page, selected, onPickSeason }: TitleEpisodesProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const season = page.seasons.find(({ number }) => number === selected);
  if (!season) return null;
  const label = seasonLabel(season, t);
  const name = (
    <Text numberOfLines={1} style={[typeStyle(locale, "rail_title"), styles.name, { color: c.ink }]}>
      {label}
    </Text>
  );
  return (
    <View style={styles.header}>
      {page.seasons.length > 1 ? (
        <PressArea
          accessibilityRole="button"
          accessibilityLabel={`${t("title.chooseSeason")}: ${label}`}
          onPress={onPickSeason}
          testID="season-picker"
          style={styles.picker}
        >
          {name}
          <Icon name="chevron-down" size={20} color={c.ink} />
        </PressArea>
      ) : (
        <View testID="season-picker" style={styles.name}>
          {name}
        </View>
      )}
      <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{seasonNote(season, locale, t)}</Text>
    </View>
  );
}

function EpisodeList({ page, season, onRetry, onOpen }: TitleEpisodesProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  if (season?.status === "error") {
    return <ErrorState message={t("title.seasonError")} onRetry={onRetry} testID="season-error" />;
  }
  if (season?.status !== "ready") {
    return [0, 1, 2].map((index) => (
      <Skeleton
        key={index}
        width="100%"
        height={EPISODE_HEIGHT}
        borderRadius={tokens.radius.md}
        index={index}
      />
    ));
  }
  const { episodes } = season.season;
  if (episodes.length === 0) {
    return <Text style={[typeStyle(locale, "body"), { color: c.muted }]}>{t("title.seasonEmpty")}</Text>;
  }
  return (
    <View testID="episode-list" style={styles.list}>
      {episodes.map((episode) => {
        const row = episodeRow(episode, page.resume?.episodeId, locale, t);
        const { target } = row;
        return (
          <EpisodeRow
            key={episode.id}
            row={row}
            still={episode.artwork.still16x9?.url ?? page.artwork.hero16x9?.url}
            onPlay={target && (() => onOpen(target))}
          />
        );
      })}
    </View>
  );
}

export function TitleEpisodes(props: TitleEpisodesProps) {
  const { t } = useI18n();
  return (
    <View style={styles.section}>
      <View
        accessible
        accessibilityRole="header"
        accessibilityLabel={t("title.episodesHeading")}
        style={styles.unseen}
      />
      <SeasonPicker {...props} />
      <EpisodeList {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: tokens.space[3], paddingHorizontal: tokens.space[4] },
  /** Only screen readers need a heading here. */
  unseen: { position: "absolute", width: 1, height: 1 },
  header: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    flexWrap: "wrap",
    columnGap: tokens.space[3],
    minHeight: tokens.size.targetMin,
  },
  picker: {
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[2],
    minHeight: tokens.size.targetMin,
  },
  name: { flexShrink: 1 },
  list: { gap: tokens.space[3] },
});
