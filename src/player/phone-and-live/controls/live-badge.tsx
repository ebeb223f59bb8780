import { useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, type ViewStyle } from "react-native";
import { useT } from "../../../app/locale-provider";
import { useReducedMotion } from "../../../platform/view/reduced-motion";
import { Badge } from "../../../ui/controls/badge";
import { tokens } from "../../../ui/theme/tokens";

const { duration, easing } = tokens.motion;

const EXIT = Easing.bezier(...easing.exit);

/** The badge of a live stream, which fades out when its time is over. */
export function FullPlayerLiveBadge({ shown, style }: { shown: boolean; style?: StyleProp<ViewStyle> }) {
  const t = useT();
  const isReduced = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(1));
  const [isDrawn, setIsDrawn] = useState(shown);
  if (shown && !isDrawn) setIsDrawn(true);

  useEffect(() => {
    if (shown || isReduced) {
      opacity.setValue(1);
      setIsDrawn(shown);
      return;
    }
    const options = { toValue: 0, duration: duration.base, easing: EXIT, useNativeDriver: true };
    const fade = Animated.timing(opacity, options);
    fade.start(({ finished }) => {
      if (finished) setIsDrawn(false);
    });
    return () => fade.stop();
  }, [shown, isReduced, opacity]);

  if (!isDrawn) return null;
  return (
    <Animated.View pointerEvents="none" style={[style, { opacity }]}>
      <Badge label={t("player.live")} variant="live" testID="live-badge" />
    </Animated.View>
  );
}
