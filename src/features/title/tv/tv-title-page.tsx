/*
 * Puts together the page of a title that has been loaded. Page and state become a layout and its
 * geometry, from which the head, actions, progress and seasons are drawn. A press on an action is
 * looked up in that layout and then opens a target, toggles the list, opens the track sheet or
 * moves focus to the episodes. Whatever leaves the page notes its control first, so that focus can
 * come back to it.
 */
import { useCallback, useMemo, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { TitlePage } from "vyx-common/models/content";
import { titleSelect } from "vyx-common/tv";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { requestFocus } from "../../../tv/focus-request";
import { useTheme } from "../../../ui/theme/theme";
import { seasonIn, seasonOnShow, type TitleState, type TitleStore } from "../title-store";
import { useOpenTarget } from "../use-open-target";
import { useTitleList } from "../use-title-list";
import { TitleActions } from "./title-actions";
import { titleGeometry } from "./title-geometry";
import { TitleHead } from "./title-head";
import { tvEpisodes, tvTitleLayout } from "./title-layout";
import { TitleArt, TitleBackdrop } from "./title-pictures";
import { TitleProgress } from "./title-progress";
import { TitleSeasons } from "./title-seasons";
import { TrackSheet } from "./track-sheet";
import { useTitleFocus } from "./use-title-focus";
import { useTitleScroll } from "./use-title-scroll";
import { useTrackChoice } from "./use-track-choice";

interface TvTitlePageProps {
  page: TitlePage;
  state: TitleState;
  title: TitleStore;
}

function useLayout({ page, state }: TvTitlePageProps, inList: boolean) {
  const theme = useTheme();
  const { locale, t } = useI18n();
  const { startOver } = useToggles();
  // The layout takes the first listed season whichever one is on show, so choosing another tab
  // does not by itself rebuild the layout.
  const firstSeason = seasonIn(state, page.seasons[0]?.number);
  const layout = useMemo(
    () => tvTitleLayout(page, { firstSeason, inList, locale, t, startOver }),
    [page, firstSeason, inList, locale, t, startOver],
  );
  // Depends on the layout because the action labels are measured: toggling the list may change a
  // label, and with it the geometry.
  const geometry = useMemo(() => {
    const labels = layout.actions.map(({ label }) => label);
    return titleGeometry(theme, labels, { art: Boolean(layout.art ?? layout.backdrop) });
  }, [theme, layout]);
  return { layout, geometry };
}

/** A title that has been read. */
export function TvTitlePage(props: TvTitlePageProps) {
  const { page, state, title } = props;
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const list = useTitleList(page.id, page);
  const { layout, geometry } = useLayout(props, list.on);
  const open = useOpenTarget();
  const tracks = useTrackChoice(page);
  const { nodes, onPlayFocus, playedFrom } = useTitleFocus(tracks.letGo);
  const { scroller, toHead, toEpisodes, onEpisodesLayout } = useTitleScroll();
  const [notice, setNotice] = useState<string>();
  const [isChoosingTracks, setIsChoosingTracks] = useState(false);

  const shown = seasonOnShow(page, state.chosen);
  const shownTab = `seasonTab.${layout.seasons.findIndex(({ number }) => number === shown)}`;
  const season = seasonIn(state, shown);
  const resumedId = page.resume?.episodeId;
  // Kept stable on purpose: playEpisode depends on it, and both are props of the memoised
  // TitleSeasons, which would otherwise render again for each new notice.
  const episodes = useMemo(() => tvEpisodes(season, resumedId, locale, t), [season, resumedId, locale, t]);

  function press(id: string) {
    const pressed = titleSelect(layout, id);
    switch (pressed?.kind) {
      case "navigate":
        // Noted before opening, because the key is read when this screen next gains focus.
        playedFrom(id);
        return open(pressed.target);
      case "toggleList":
        // The toggle returns the text to show, which TitleProgress then displays and announces.
        return setNotice(list.toggle());
      case "tracks":
        return setIsChoosingTracks(true);
      case "episodes": {
        // Goes to the current card if there is one, otherwise to the tab of the season on show.
        // With 8 cards and current at 3 that is episodeCard.3; while the episodes are loading and
        // the first season is shown, it is seasonTab.0.
        const card = episodes.cards.length > 0 && nodes.node(`episodeCard.${episodes.current}`);
        requestFocus(card || nodes.node(shownTab));
      }
    }
  }

  const playEpisode = useCallback(
    (index: number) => {
      // An index without a card or target ends here, before a key is noted, so no later return is
      // sent to a control that opened nothing.
      const target = episodes.cards[index]?.target;
      if (!target) return;
      playedFrom(`episodeCard.${index}`);
      open(target);
    },
    [episodes, playedFrom, open],
  );
  // Reduced to a boolean so that enterEpisodes keeps its identity when the season is read again
  // and comes back as a new object.
  const isSeasonReady = season !== undefined;
  // Runs for focus events from anywhere in the section, so it has to bear repetition; the scroll
  // helper ignores a position it has already asked for.
  const enterEpisodes = useCallback(() => {
    toEpisodes();
    // Whoever is among the episodes of a season stays there, and finds it again after playing one.
    if (isSeasonReady && shown !== undefined) title.choose(shown);
  }, [toEpisodes, isSeasonReady, shown, title]);
  const retrySeason = useCallback(() => {
    if (shown !== undefined) title.retrySeason(shown);
  }, [title, shown]);

  // The sheet takes focus with it when it goes, so focus is given back to the button that opened
  // it, which stayed mounted underneath.
  const closeTracks = () => {
    setIsChoosingTracks(false);
    requestFocus(nodes.node("tracks"));
  };
  return (
    <View style={[styles.page, { backgroundColor: c.ground }]}>
      <ScrollView
        {...CONTROLLED_SCROLLING}
        ref={scroller}
        testID="tv-title"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: geometry.inset }}
      >
        {layout.backdrop && <TitleBackdrop picture={layout.backdrop} />}
        {layout.art && geometry.art && <TitleArt picture={layout.art} size={geometry.art} />}
        <TitleHead layout={layout} geometry={geometry} />
        <TitleActions
          actions={layout.actions}
          geometry={geometry}
          nodes={nodes}
          onPress={({ id }) => press(id)}
          onPlayFocus={onPlayFocus}
          onFocus={toHead}
        />
        <TitleProgress resume={layout.resume} notice={notice} geometry={geometry} />
        {layout.seasons.length > 0 && (
          <TitleSeasons
            seasons={layout.seasons}
            selected={shown}
            season={shown === undefined ? undefined : state.seasons[shown]}
            episodes={episodes}
            geometry={geometry}
            nodes={nodes}
            onChoose={title.choose}
            onRetry={retrySeason}
            onEpisode={playEpisode}
            onFocus={enterEpisodes}
            onLayout={onEpisodesLayout}
          />
        )}
      </ScrollView>
      {isChoosingTracks && (
        <TrackSheet
          menu={tracks.menu}
          nodes={nodes}
          inset={geometry.inset}
          onPick={tracks.pick}
          onClose={closeTracks}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
