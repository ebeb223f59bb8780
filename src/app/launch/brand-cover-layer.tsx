/*
 * Follows the state of `brandCover` and draws it as a full-screen layer that appears at once and
 * fades out. The component stays mounted after the cover is hidden until the fade has finished,
 * which `present` keeps track of.
 */
import { useEffect, useMemo, useState } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { launchSchedule } from "vyx-common/models/startup";
import { useReducedMotion } from "../../platform/view/reduced-motion";
import { HIDDEN_FROM_READERS } from "../../ui/theme/accessibility";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { brandCover, connectBrandCover, setCoverBuildIn } from "./brand-cover";
import { MarkBuildIn } from "./launch-mark";

const EXIT = Easing.bezier(...tokens.motion.easing.exit);

/** Draws the brand over the change between a page and the player. */
export function TvBrandCover() {
  const { c } = useTheme();
  const reduced = useReducedMotion();
  const schedule = useMemo(() => launchSchedule(reduced), [reduced]);
  const [cover, setCover] = useState(brandCover.state);
  const [present, setPresent] = useState(false);
  const [opacity] = useState(() => new Animated.Value(0));
  const { buildInMs, exitMs } = schedule;

  // The cover's time limit on the way into the player follows the build-in of the mark, so reduced
  // motion changes both together.
  useEffect(() => setCoverBuildIn(buildInMs), [buildInMs]);

  useEffect(() => {
    const disconnect = connectBrandCover();
    const unsubscribe = brandCover.subscribe((state) => {
      setCover(state);
      if (!state.visible) return;
      // A fade may still be running when the cover shows again. It has to stop before the opacity
      // is set, or it would go on towards 0.
      opacity.stopAnimation();
      opacity.setValue(1);
      setPresent(true);
    });
    return () => {
      unsubscribe();
      disconnect();
    };
  }, [opacity]);

  // Runs when the cover is hidden; a new state stops the fade through the cleanup.
  useEffect(() => {
    if (cover.visible) return;
    const fade = Animated.timing(opacity, {
      toValue: 0,
      duration: exitMs,
      easing: buildInMs === 0 ? Easing.linear : EXIT,
      useNativeDriver: true,
    });
    // A fade that was stopped reports `finished` as false, so it can't remove a cover that has
    // just come back.
    fade.start(({ finished }) => finished && setPresent(false));
    return () => fade.stop();
  }, [cover, opacity, exitMs, buildInMs]);

  if (!cover.visible && !present) return null;
  return (
    <Animated.View
      {...HIDDEN_FROM_READERS}
      testID="tv-brand-cover"
      focusable={false}
      pointerEvents="none"
      style={[StyleSheet.absoluteFill, styles.layer, { backgroundColor: c.ground, opacity }]}
    >
      <MarkBuildIn key={`${cover.shows} ${buildInMs}`} schedule={schedule} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ layer: { alignItems: "center", justifyContent: "center" } });
