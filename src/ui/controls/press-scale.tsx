import { type ReactNode, useEffect, useRef, useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { isMotionReduced } from "../../platform/view/reduced-motion";
import { settling } from "../theme/motion";
import { SIZES } from "../theme/sizes";
import { tokens } from "../theme/tokens";

interface PressScaleProps {
  pressed: boolean;
  children?: ReactNode;
}

/** Fills its parent and shrinks a little while it is pressed. */
export function PressScale({ pressed, children }: PressScaleProps) {
  const [scale] = useState(() => new Animated.Value(1));
  const target = useRef(1);

  useEffect(() => {
    const toValue = pressed ? SIZES.pressScale : 1;
    // Most cards are drawn and never pressed: they need no animation, nor to know whether motion is welcome.
    if (target.current === toValue) return;
    target.current = toValue;
    const move = (reduced: boolean) => {
      if (reduced) return scale.setValue(toValue);
      const motion = settling(tokens.motion.duration.fast, false);
      Animated.timing(scale, { toValue, useNativeDriver: true, ...motion }).start();
    };
    isMotionReduced().then(move, () => move(true));
  }, [pressed, scale]);

  return (
    <Animated.View
      collapsable={false}
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, { transform: [{ scale }] }]}
    >
      {children}
    </Animated.View>
  );
}
