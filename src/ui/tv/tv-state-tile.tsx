import { type Ref, useState } from "react";
import { type FocusEvent, StyleSheet, Text, type View } from "react-native";
import type { TextKey } from "vyx-common/i18n";
import type { CardShape } from "vyx-common/models/content";
import { useI18n } from "../../app/locale-provider";
import { focusLook } from "../../tv/focus-look";
import type { FocusTargetProps } from "../../tv/focus-order";
import { FocusPressable } from "../../tv/focus-pressable";
import { FocusRing } from "../../tv/focus-ring";
import { tvCardSize } from "../../tv/rail/card-size";
import { isRtl, layoutDirection } from "../../tv/reading-direction";
import { useTvType } from "../../tv/tv-type";
import { useTryAgain } from "../status/use-try-again";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { stateTileLabel } from "./spoken-label";

type RowState = "loading" | "error" | "unavailable";

const TEXTS: Readonly<Record<RowState, TextKey>> = {
  loading: "tvHome.rowLoading",
  unavailable: "tvHome.sectionUnavailable",
  error: "tvHome.rowRetry",
};

interface TvStateTileProps {
  ref?: Ref<View>;
  row: { title: string; shape: CardShape; state: RowState };
  target: FocusTargetProps;
  onRetry?: () => void;
  onFocus?: (event: FocusEvent) => void;
}

/** Stands in a rail's place while its cards load, and offers a retry when they can't be had. */
export function TvStateTile({ ref, row, target, onRetry, onFocus }: TvStateTileProps) {
  const theme = useTheme();
  const { c } = theme;
  const { t } = useI18n();
  const { type } = useTvType();
  const [focused, setFocused] = useState(false);

  const isLoading = row.state === "loading";
  const tryAgain = useTryAgain(onRetry, "state.tryAgain");

  const { width, height } = tvCardSize(row.shape, theme);
  const text = t(TEXTS[row.state]);
  return (
    <FocusPressable
      {...target}
      ref={ref}
      accessibilityRole={isLoading ? "text" : "button"}
      accessibilityLabel={stateTileLabel(row.title, text)}
      accessibilityState={{ busy: isLoading }}
      onPress={() => !isLoading && tryAgain.onPress()}
      onFocus={(event) => {
        setFocused(true);
        onFocus?.(event);
      }}
      onBlur={() => setFocused(false)}
      style={[
        styles.tile,
        { width: isLoading ? width : 2 * width, height, backgroundColor: focused ? c.cardHover : c.surface },
        focusLook("card", focused).container,
        // At the start of its row, it has no room to grow there.
        { transformOrigin: isRtl(layoutDirection()) ? "top right" : "top left" },
      ]}
    >
      <Text style={[type("tv_body"), { color: isLoading ? c.muted : c.ink }]}>{text}</Text>
      {!isLoading && <Text style={[type("tv_label"), { color: c.brand }]}>{tryAgain.label}</Text>}
      <FocusRing focused={focused} radius={tokens.radius.lg} />
    </FocusPressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    justifyContent: "center",
    gap: tokens.space[4],
    paddingHorizontal: tokens.space[8],
    borderRadius: tokens.radius.lg,
  },
});
