import { useRef } from "react";
import { Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { type BannerState, tvIndicatorShown } from "../../app/online-reporting/banner-state";
import { useBannerState } from "../../app/online-reporting/online-views";
import { tvButtonSize } from "../../tv/tv-size";
import { useTvType } from "../../tv/tv-type";
import { useCoversFocus } from "../../tv/use-covers-focus";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";

export const TV_OFFLINE_INDICATOR = "tv.Frame.offline";

/** Board px, in the longer of the languages. */
const WIDTH = 220;

/** How much of the end of a screen's top row the indicator covers, in px. */
export function useOfflineIndicatorWidth(): number {
  const { scale } = useTvType();
  return tvIndicatorShown(useBannerState()) ? WIDTH * scale : 0;
}

/** Lets the focused control show through where it covers one. */
const COVERING_OPACITY = 0.3;

export const TvOfflineIndicatorView = ({ state }: { state: BannerState }) =>
  tvIndicatorShown(state) ? <Chip /> : null;

function Chip() {
  const theme = useTheme();
  const { t } = useI18n();
  const { scale, type } = useTvType();
  const view = useRef<View>(null);
  const coversFocus = useCoversFocus(view);
  const { c, tk } = theme;
  return (
    <View
      ref={view}
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      pointerEvents="none"
      testID={TV_OFFLINE_INDICATOR}
      style={{
        position: "absolute",
        top: tk.space[12] * scale,
        end: tk.space[24] * scale,
        flexDirection: "row",
        alignItems: "center",
        gap: tk.space[2] * scale,
        paddingVertical: tk.space[2] * scale,
        paddingHorizontal: tk.space[4] * scale,
        borderRadius: tk.radius.md,
        backgroundColor: c.raised,
        opacity: coversFocus ? COVERING_OPACITY : 1,
      }}
    >
      <Icon name="warning" size={tvButtonSize(theme).icon} strokeWidth={2.5} color={c.danger} />
      <Text testID={`${TV_OFFLINE_INDICATOR}-label`} style={[type("tv_label"), { color: c.danger }]}>
        {t("state.offline.indicator")}
      </Text>
    </View>
  );
}

/** Above every TV screen. */
export const TvOfflineIndicator = () => <TvOfflineIndicatorView state={useBannerState()} />;
