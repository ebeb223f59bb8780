import { StyleSheet, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusZone } from "../../../tv/focus-zone";
import { nodeTarget } from "../../../tv/node-target";
import { TV_SCREENS } from "../../../tv/screens";
import { TvButton } from "../../../ui/tv/tv-button";
import { type TitleGeometry, TV_TITLE_BOARD } from "./title-geometry";
import type { TvTitleAction } from "./title-layout";

interface TitleActionsProps {
  actions: readonly TvTitleAction[];
  geometry: TitleGeometry;
  nodes: FocusNodes;
  onPress(action: TvTitleAction): void;
  onPlayFocus(): void;
  onFocus(): void;
}

export function TitleActions(props: TitleActionsProps) {
  const { actions, geometry, nodes, onPress, onPlayFocus, onFocus } = props;
  const { locale } = useI18n();
  const { rowGap, startInset } = geometry;
  const { gap, maxWidth } = geometry.actions;
  return (
    <FocusZone
      destinations={[nodeTarget(nodes, "play")]}
      onFocus={onFocus}
      style={{ marginTop: rowGap, marginStart: startInset }}
    >
      <View testID="tv-title-actions" style={[styles.row, { gap, maxWidth }]}>
        {actions.map((action) => {
          const { id, label, icon, selected, accessibilityLabel } = action;
          const isPlay = id === "play";
          return (
            <TvButton
              key={id}
              ref={nodes.ref(id)}
              target={TV_SCREENS.TvTitle.target(id)}
              variant={isPlay ? "spotlight" : "secondary"}
              label={label}
              icon={icon}
              selected={selected}
              accessibilityHint={accessibilityLabel}
              lang={locale}
              board={TV_TITLE_BOARD.button}
              glass
              shrink
              onPress={() => onPress(action)}
              onFocus={isPlay ? onPlayFocus : undefined}
            />
          );
        })}
      </View>
    </FocusZone>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignSelf: "flex-start" } });
