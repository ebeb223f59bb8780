/*
 * Covers the application with the launch stage, decides when the application counts as
 * interactive, then fades and shrinks the cover away. Control passes through three effects: the
 * mount is reported, a timer waits for the moment computed from the fonts and the schedule, and
 * the exit animation runs once that timer has fired. `interactive` moves from the second phase to
 * the third, and `gone` removes the cover.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { interactiveAt, launchSchedule } from "vyx-common/models/startup";
import { timers } from "../../platform/timers";
import { isMotionReduced } from "../../platform/view/reduced-motion";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import {
  APP_START,
  isLaunchDone,
  markInteractive,
  markLaunchMount,
  markReady,
  useFontsDone,
} from "../startup";
import { LaunchStage } from "./launch-stage";

const EXIT = Easing.bezier(...tokens.motion.easing.exit);

function useLaunchSchedule() {
  // The answer about reduced motion comes later, so the first render assumes full motion. If the
  // query fails, that schedule stays.
  const [schedule, setSchedule] = useState(() => launchSchedule(false));
  useEffect(() => {
    let mounted = true;
    isMotionReduced().then(
      (reduced) => {
        // When the new schedule has another `buildInMs`, the key on `LaunchStage` changes and the
        // stage mounts again. Its progress values are then created from the new timings.
        if (mounted && reduced) setSchedule(launchSchedule(true));
      },
      () => {},
    );
    return () => {
      mounted = false;
    };
  }, []);
  return schedule;
}

/** How long after `mountedAt` the fonts were there; infinite until then. */
function useFontsAfter(mountedAt: number): number {
  const done = useFontsDone();
  const [after, setAfter] = useState(Number.POSITIVE_INFINITY);
  useEffect(() => {
    if (!done) return;
    // Passes from infinity to a finite number, which makes the waiting effect in `Launch` compute
    // its moment again.
    setAfter(timers.now() - mountedAt);
    markReady("fonts");
  }, [done, mountedAt]);
  return after;
}

/** Covers the application until it is interactive, then gives way. */
export function Launch() {
  const { c } = useTheme();
  const [mountedAt] = useState(timers.now);
  const [interactive, setInteractive] = useState(false);
  // Android may mount the screens of a running application again.
  const [gone, setGone] = useState(isLaunchDone);
  const [exit] = useState(() => new Animated.Value(0));
  const schedule = useLaunchSchedule();
  const fontsAfter = useFontsAfter(mountedAt);

  useEffect(() => {
    markLaunchMount();
    markReady("locale");
    markReady("player");
  }, []);

  useEffect(() => {
    if (interactive) return;
    const at = interactiveAt(fontsAfter, schedule, mountedAt - APP_START);
    // The device's clock may be set back meanwhile.
    const elapsed = Math.max(0, timers.now() - mountedAt);
    // The wait is measured from the mount, so a rerun with new fonts or a new schedule continues
    // it instead of starting over: a moment of 900 with 300 elapsed leaves 600. A moment already
    // past gives 0.
    return timers.after(Math.max(0, at - elapsed), () => {
      markInteractive();
      setInteractive(true);
    });
  }, [interactive, fontsAfter, schedule, mountedAt]);

  useEffect(() => {
    if (!interactive) return;
    const run = Animated.timing(exit, {
      toValue: 1,
      duration: schedule.exitMs,
      easing: schedule.buildInMs === 0 ? Easing.linear : EXIT,
      useNativeDriver: true,
    });
    // A stopped animation also calls back, with `finished` false. The check keeps the cleanup from
    // counting as a completed exit.
    run.start(({ finished }) => finished && setGone(true));
    return () => run.stop();
  }, [interactive, exit, schedule]);

  if (gone) return null;
  const opacity = exit.interpolate({ inputRange: [0, 1], outputRange: [1, 0] });
  const scale = exit.interpolate({ inputRange: [0, 1], outputRange: [1, 0.6] });
  return (
    <Animated.View
      testID="launch"
      pointerEvents={interactive ? "none" : "auto"}
      style={[StyleSheet.absoluteFill, { backgroundColor: c.ground, opacity }]}
    >
      <Animated.View style={[styles.stage, { transform: [{ scale }] }]}>
        <LaunchStage key={schedule.buildInMs} schedule={schedule} />
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ stage: { flex: 1 } });
