import { useCallback, useRef, useState } from "react";
import { ScrollView, View } from "react-native";
import type { SeasonPage } from "vyx-common/models/content";
import { CONTROLLED_SCROLLING } from "../../../platform/view/controlled-scrolling";
import { RING_REACH } from "../../../tv/focus-look";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusZone } from "../../../tv/focus-zone";
import { nodeTarget } from "../../../tv/node-target";
import { type CardWindow, cardsShown } from "../../../tv/rail/card-window";
import { largestRailOffset, railScrollX } from "../../../tv/rail/scroll-offset";
import { useMountedCards } from "../../../tv/rail/use-mounted-cards";
import { layoutDirection, nativeScrollX, scrollOrigin } from "../../../tv/reading-direction";
import { useTheme } from "../../../ui/theme/theme";
import { EpisodeCard } from "./episode-card";
import type { EpisodeSize } from "./episode-size";
import type { TitleGeometry } from "./title-geometry";
import type { TvEpisodes } from "./title-layout";

interface EpisodeCardsProps {
  season: SeasonPage;
  episodes: TvEpisodes;
  size: EpisodeSize;
  geometry: TitleGeometry;
  nodes: FocusNodes;
  onPress(index: number): void;
}

/**
 * Of a season of any length: those near the focused one, and the one that focus goes to when it comes back. In order,
 * for a card that is moved among its neighbours loses focus.
 */
function columnsIn({ from, to }: CardWindow, current: number): number[] {
  const columns = Array.from({ length: to - from }, (_, at) => from + at);
  return [...new Set([...columns, current])].sort((one, other) => one - other);
}

/** One season's episodes, beginning where the viewer is. */
export function EpisodeCards(props: EpisodeCardsProps) {
  const { season, episodes, size, geometry, nodes, onPress } = props;
  const { cards, current } = episodes;
  const { startInset: padding } = geometry;
  const { gap } = geometry.episodes;
  const { width: viewport } = useTheme();
  const count = cards.length;
  const step = size.width + gap;

  const offsetOf = useCallback(
    (col: number) => {
      const track = { count, itemWidth: size.width, gap, padding };
      const offset = railScrollX({ ...track, col, viewport });
      return nativeScrollX(offset, largestRailOffset(track, viewport), layoutDirection(), scrollOrigin());
    },
    [count, size.width, gap, padding, viewport],
  );

  const scroller = useRef<ScrollView>(null);
  const [start] = useState(() => ({ x: offsetOf(current), y: 0 }));
  const reached = useRef(current);
  const mounted = useMountedCards(cards, cardsShown(viewport, step), () => reached.current, current);
  const { onColumn } = mounted;
  const follow = useCallback(
    (col: number) => {
      scroller.current?.scrollTo({ x: offsetOf(col), animated: true });
      reached.current = col;
      onColumn(col);
    },
    [offsetOf, onColumn],
  );
  const columns = columnsIn(mounted, current);

  return (
    <FocusZone destinations={[nodeTarget(nodes, `episodeCard.${current}`)]}>
      <ScrollView
        {...CONTROLLED_SCROLLING}
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        contentOffset={start}
        // From right to left, Android goes to the first episode once it knows how many there are.
        onContentSizeChange={() =>
          scroller.current?.scrollTo({ x: offsetOf(reached.current), animated: false })
        }
        contentContainerStyle={{ paddingHorizontal: padding, paddingTop: RING_REACH }}
      >
        <View style={{ width: count * step - gap, height: size.height }}>
          {columns.map((index) => {
            const row = cards[index];
            return (
              row && (
                <EpisodeCard
                  key={index}
                  index={index}
                  start={index * step}
                  hasPrevious={columns.includes(index - 1)}
                  hasNext={columns.includes(index + 1)}
                  row={row}
                  still={season.episodes[index]?.artwork.still16x9?.url}
                  size={size}
                  attach={nodes.ref(`episodeCard.${index}`)}
                  onPress={onPress}
                  onFocus={follow}
                />
              )
            );
          })}
        </View>
      </ScrollView>
    </FocusZone>
  );
}
