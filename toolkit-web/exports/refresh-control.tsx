import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import type { RefreshControlProps } from "react-native";
import { ActivityIndicator, StyleSheet, View } from "react-native-web";
import { isTV } from "../device";
import { watchPull } from "../scroll/pull";

interface Props extends RefreshControlProps {
  /** The scroll view that it belongs to. */
  children?: ReactNode;
}

const SIZE_PX = 40;
/** Where the disc rests while the content is refreshed. Pulled this far, it refreshes. */
const REST_PX = 64;
const LOWEST_PX = 1.5 * REST_PX;
/** The disc is heavier than the finger. */
const WEIGHT = 0.5;

/** Wraps the scroll view that is to be refreshed when it is pulled down, as on Android. */
export default function RefreshControl(props: Props) {
  const { refreshing, onRefresh, enabled = true, progressViewOffset = 0, colors, tintColor } = props;
  const { progressBackgroundColor = "#2a2622", style, testID, children } = props;
  const frame = useRef<View>(null);
  const [pulled, setPulled] = useState(0);

  const pull = useEffectEvent((distance: number) => {
    if (enabled && !refreshing) setPulled(Math.min(LOWEST_PX, distance * WEIGHT));
  });
  const release = useEffectEvent((distance: number) => {
    setPulled(0);
    if (enabled && !refreshing && distance * WEIGHT >= REST_PX) onRefresh?.();
  });
  useEffect(() => {
    const scroller = (frame.current as unknown as HTMLElement | null)?.firstElementChild;
    if (isTV() || !(scroller instanceof HTMLElement)) return;
    return watchPull(scroller, { onPull: (px) => pull(px), onRelease: (px) => release(px) });
  }, []);

  const place = refreshing ? REST_PX : pulled;
  const color = colors?.[0] ?? tintColor ?? undefined;
  return (
    <View ref={frame} testID={testID} style={[style, styles.frame]}>
      {children}
      {place > 0 && (
        <View
          style={[
            styles.disc,
            {
              top: progressViewOffset - SIZE_PX,
              backgroundColor: progressBackgroundColor,
              opacity: Math.min(1, place / REST_PX),
              transform: [{ translateY: place }],
            },
          ]}
        >
          <ActivityIndicator animating={refreshing} hidesWhenStopped={false} color={color} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: "hidden" },
  disc: {
    position: "absolute",
    alignSelf: "center",
    alignItems: "center",
    justifyContent: "center",
    width: SIZE_PX,
    height: SIZE_PX,
    borderRadius: SIZE_PX / 2,
    pointerEvents: "none",
  },
});
