import { memo, useCallback, useEffect, useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { useI18n } from "../../../app/locale-provider";
import { timers } from "../../../platform/timers";
import { focusLook } from "../../../tv/focus-look";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusPressable } from "../../../tv/focus-pressable";
import { focusReach } from "../../../tv/focus-reach";
import { FocusRing } from "../../../tv/focus-ring";
import { FocusZone } from "../../../tv/focus-zone";
import { nodeTarget } from "../../../tv/node-target";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { Strip } from "../../../ui/controls/strip";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { controlLabel } from "../../../ui/tv/spoken-label";
import { type TitleGeometry, TV_TITLE_BOARD } from "./title-geometry";
import type { TvTitleLayout } from "./title-layout";

/** A viewer who passes over a tab doesn't want its season. */
export const SEASON_SWAP_MS = 300;

const MARK_HEIGHT = 3;

interface SeasonTabProps {
  index: number;
  label: string;
  selected: boolean;
  tab: TitleGeometry["episodes"]["tab"];
  attach: ReturnType<FocusNodes["ref"]>;
  onPress(index: number): void;
  onFocus(index: number): void;
  onBlur(): void;
}

const SeasonTab = memo(function SeasonTab(props: SeasonTabProps) {
  const { index, label, selected, tab, attach, onPress, onFocus, onBlur } = props;
  const { c } = useTheme();
  const { size } = useTvType();
  const [focused, setFocused] = useState(false);
  const target = TV_SCREENS.TvTitle.target("seasonTab", { index });
  const { size: fontSize, line } = TV_TITLE_BOARD.tab;
  return (
    <FocusPressable
      {...target}
      ref={attach}
      accessibilityRole="tab"
      accessibilityLabel={controlLabel(label, target.testID)}
      accessibilityState={{ selected }}
      onPress={() => onPress(index)}
      onFocus={() => {
        setFocused(true);
        onFocus(index);
      }}
      onBlur={() => {
        setFocused(false);
        onBlur();
      }}
      style={[
        styles.tab,
        { height: tab.height, paddingHorizontal: tab.padding },
        focusLook("button", focused).container,
      ]}
    >
      <Text
        numberOfLines={1}
        style={[size(fontSize, line, selected ? 500 : 400), { color: selected || focused ? c.ink : c.muted }]}
      >
        {label}
      </Text>
      {selected && (
        <View style={[styles.mark, { start: tab.padding, end: tab.padding, backgroundColor: c.brand }]} />
      )}
      <FocusRing focused={focused} radius={tokens.radius.md} />
    </FocusPressable>
  );
});

interface SeasonTabsProps {
  seasons: TvTitleLayout["seasons"];
  /** The number of the season on show. */
  selected: number | undefined;
  geometry: TitleGeometry;
  nodes: FocusNodes;
  onChoose(season: number): void;
}

/** Shows the season of the tab that focus rests on. */
export function SeasonTabs({ seasons, selected, geometry, nodes, onChoose }: SeasonTabsProps) {
  const { t } = useI18n();
  const { tab } = geometry.episodes;
  const cancelSwap = useRef<Unsubscribe>(undefined);
  const stay = useCallback(() => cancelSwap.current?.(), []);
  useEffect(() => stay, [stay]);

  const choose = useCallback(
    (index: number) => {
      stay();
      const season = seasons[index];
      if (season) onChoose(season.number);
    },
    [seasons, onChoose, stay],
  );
  const rest = useCallback(
    (index: number) => {
      stay();
      cancelSwap.current = timers.after(SEASON_SWAP_MS, () => choose(index));
    },
    [choose, stay],
  );

  const selectedIndex = seasons.findIndex(({ number }) => number === selected);
  return (
    <FocusZone destinations={[nodeTarget(nodes, `seasonTab.${selectedIndex}`)]}>
      <Strip
        selected={selectedIndex}
        accessibilityRole="tablist"
        accessibilityLabel={t("title.episodesHeading")}
        inset={geometry.startInset}
        gap={tab.gap}
        reach={focusReach(tab.height)}
      >
        {seasons.map(({ number, label }, index) => (
          <SeasonTab
            key={number}
            index={index}
            label={label}
            selected={number === selected}
            tab={tab}
            attach={nodes.ref(`seasonTab.${index}`)}
            onPress={choose}
            onFocus={rest}
            onBlur={stay}
          />
        ))}
      </Strip>
    </FocusZone>
  );
}

const styles = StyleSheet.create({
  tab: { justifyContent: "center", borderRadius: tokens.radius.md },
  mark: { position: "absolute", bottom: 0, height: MARK_HEIGHT },
});
