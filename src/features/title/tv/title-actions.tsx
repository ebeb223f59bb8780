import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusZone } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { ProgressBar } from "../../../ui/progress-bar";
import { useTheme } from "../../../ui/theme";
import { tokens } from "../../../ui/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { nodeTarget } from "./node-target";
import { type TitleGeometry, TV_TITLE_BOARD } from "./title-geometry";
import type { TvTitleAction, TvTitleLayout } from "./title-layout";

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

const RESUME_WIDTH = 420;

interface TitleProgressProps {
  resume: TvTitleLayout["resume"];
  notice: string | undefined;
  geometry: TitleGeometry;
}

/** How far the viewer is, and what came of the last press. Its room is kept, so that nothing moves for a notice. */
export function TitleProgress({ resume, notice, geometry }: TitleProgressProps) {
  const { c } = useTheme();
  const { type } = useTvType();
  const { afterRow, startInset, infoWidth } = geometry;
  const text = type("tv_label", 400);
  return (
    <View
      style={[styles.progress, { marginTop: afterRow, marginStart: startInset, minHeight: text.lineHeight }]}
    >
      {resume && (
        <View testID="tv-title-resume" style={[styles.resume, { width: Math.min(RESUME_WIDTH, infoWidth) }]}>
          <View style={styles.bar}>
            <ProgressBar percent={resume.percent} label={resume.left} size="tv" />
          </View>
          <Text style={[text, { color: c.muted }]}>{resume.left}</Text>
        </View>
      )}
      <Text
        accessibilityLiveRegion="polite"
        testID={notice && "tv-title-notice"}
        style={[text, { color: c.ink }]}
      >
        {notice}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignSelf: "flex-start" },
  progress: { flexDirection: "row", alignItems: "center", gap: tokens.space[8] },
  resume: { flexDirection: "row", alignItems: "center", gap: tokens.space[4] },
  bar: { flex: 1 },
});
