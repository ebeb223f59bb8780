/*
 * Lays out the launch screen's content: the mark and the wordmark in the centre, with a row of
 * step tiles near the bottom. The schedule passes down to the two animated parts, while the row
 * follows the startup store and ignores the schedule. The two are independent, so a step can light
 * up while the mark is still building in.
 */
import { useSyncExternalStore } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { type LaunchSchedule, READY_STEPS } from "vyx-common/models/startup";
import { Wordmark } from "../../ui/brand/wordmark";
import { HIDDEN_FROM_READERS } from "../../ui/theme/accessibility";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { useI18n } from "../locale-provider";
import { onStartupChange, readySteps } from "../startup";
import { MarkBuildIn, useProgress } from "./launch-mark";

const { wordmark, readyTile, readyGap, readyFromBottom } = SIZES.launch;
const TRACKING_EM = -0.03;

function LaunchWordmark({ schedule }: { schedule: LaunchSchedule }) {
  const { locale } = useI18n();
  const progress = useProgress(schedule.wordmark);
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [-10, 0] });
  // Letter spacing is in points here, so the em value is multiplied by the font size: a size of 40
  // would give -1.2. Arabic letters join, and spacing other than 0 would disturb the joins.
  const letterSpacing = locale === "ar" ? 0 : TRACKING_EM * wordmark;
  return (
    <Animated.View style={{ opacity: progress, transform: [{ translateX }] }}>
      <Wordmark style={{ fontSize: wordmark, letterSpacing }} />
    </Animated.View>
  );
}

/** One tile for each step of the start, lit once the step is done. */
function ReadyRow() {
  const { c } = useTheme();
  // The steps are one set that grows.
  useSyncExternalStore(onStartupChange, () => readySteps().size);
  // The size serves as the snapshot above because a set that is changed in place keeps its
  // identity, and React would see no change and leave the new tile unlit.
  const done = readySteps();
  return (
    <View style={styles.ready}>
      {READY_STEPS.map((step) => {
        const lit = done.has(step);
        // Scaling is a transform, which leaves layout alone, so the row's other tiles stay put
        // when one lights up and grows.
        const look = { backgroundColor: lit ? c.brand : c.line, transform: [{ scale: lit ? 1 : 0.7 }] };
        return <View key={step} style={[styles.readyTile, look]} />;
      })}
    </View>
  );
}

/** What the launch screen shows: the mark building in, the brand's name and how far the start has come. */
export function LaunchStage({ schedule }: { schedule: LaunchSchedule }) {
  // Screen readers meet one image with a single label. The inner view hides the separate tiles and
  // the wordmark from them.
  const { t } = useI18n();
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={t("app.launch")} style={styles.stage}>
      <View {...HIDDEN_FROM_READERS} style={styles.stage}>
        <View style={styles.column}>
          <MarkBuildIn schedule={schedule} />
          <LaunchWordmark schedule={schedule} />
        </View>
        <ReadyRow />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1 },
  column: { flex: 1, alignItems: "center", justifyContent: "center", gap: tokens.space[8] },
  ready: {
    position: "absolute",
    bottom: readyFromBottom,
    start: 0,
    end: 0,
    flexDirection: "row",
    justifyContent: "center",
    gap: readyGap,
  },
  readyTile: { width: readyTile, height: readyTile, borderRadius: tokens.radius.sm },
});
