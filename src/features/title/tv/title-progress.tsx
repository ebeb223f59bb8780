/*
 * Draws the row beneath the title page's actions: a progress bar with its label where there is
 * something to resume, and next to it the text that the last press left. Both arrive as props and
 * nothing is kept here. The geometry gives the row its offset and start inset.
 */
import { StyleSheet, Text, View } from "react-native";
import { useTvType } from "../../../tv/tv-type";
import { ProgressBar } from "../../../ui/controls/progress-bar";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import type { TitleGeometry } from "./title-geometry";
import type { TvTitleLayout } from "./title-layout";

/**
 * An upper limit, not a fixed width: the smaller of this and the info column wins, so an infoWidth
 * of 380 gives 380 and one of 600 gives 420.
 */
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
  // The line height also becomes the row's minHeight, which holds one line open while both resume
  // and notice are undefined.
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
  progress: { flexDirection: "row", alignItems: "center", gap: tokens.space[8] },
  resume: { flexDirection: "row", alignItems: "center", gap: tokens.space[4] },
  bar: { flex: 1 },
});
