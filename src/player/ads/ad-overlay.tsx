import { type ReactNode, type Ref, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { AdState } from "vyx-common/models/ads";
import { clockText } from "vyx-common/tv";
import { useI18n } from "../../app/locale-provider";
import { isTV } from "../../platform/device";
import { focusLook } from "../../tv/focus-look";
import { FocusPressable } from "../../tv/focus-pressable";
import { preferredFocus } from "../../tv/focus-request";
import { FocusRing } from "../../tv/focus-ring";
import { tvScale } from "../../tv/tv-size";
import { useRemoteAction } from "../../tv/use-remote-action";
import { Icon } from "../../ui/controls/icon";
import { SIZES } from "../../ui/theme/sizes";
import { useTheme } from "../../ui/theme/theme";
import { tokens } from "../../ui/theme/tokens";
import { fontFor } from "../../ui/theme/type-style";
import type { AdStripPlace } from "../chrome/chrome-places";

interface AdOverlayProps {
  state: AdState;
  place: AdStripPlace;
  /** The television's layout. */
  tv: boolean;
  onSkip: () => void;
  /** Whether the viewer may skip now; by default, the ad decides. */
  canSkip?: boolean;
  skipRef?: Ref<View>;
  onSkipFocus?: () => void;
  /** Given while the ad stands still, because a headset or another application has paused it. */
  onResume?: () => void;
  /** Further controls in the strip. */
  children?: ReactNode;
}

const { ad: AD, transportBig, transportIcon } = SIZES.player;
const { radius } = tokens;

/** The measures are the phone's. Half the board of a television is as wide as its window usually is. */
function useStripScale(tv: boolean): number {
  const theme = useTheme();
  return tv ? 2 * tvScale(theme) : 1;
}

function useText(scale: number) {
  const { locale } = useI18n();
  return (size: number, weight: 400 | 700, color: string) => ({
    fontFamily: fontFor(locale, weight),
    fontSize: size * scale,
    color,
  });
}

type SkipButtonProps = Pick<AdOverlayProps, "tv" | "onSkip" | "skipRef" | "onSkipFocus">;

function SkipButton({ tv, onSkip, skipRef, onSkipFocus }: SkipButtonProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const [focused, setFocused] = useState(false);
  const scale = useStripScale(tv);
  const text = useText(scale);
  const label = t("player.skipAd");
  return (
    <FocusPressable
      ref={skipRef}
      testID="player-ad-skip"
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onSkip}
      onFocus={() => {
        setFocused(true);
        onSkipFocus?.();
      }}
      onBlur={() => setFocused(false)}
      style={[
        styles.skip,
        {
          minWidth: AD.skip * scale,
          minHeight: AD.skip * scale,
          paddingHorizontal: AD.skipPadX * scale,
          backgroundColor: c.brand,
        },
        tv && focusLook("button", focused).container,
      ]}
    >
      <Text style={text(AD.skipText, 700, c.onBrand)}>{label}</Text>
      {isTV() && <FocusRing focused={focused} radius={radius.md} />}
    </FocusPressable>
  );
}

/** Nobody can pause an ad, but one that stands still goes on with Play or a press on the picture. */
function ResumeAd({ tv, onResume }: Required<Pick<AdOverlayProps, "tv" | "onResume">>) {
  const { c } = useTheme();
  const { t } = useI18n();
  const scale = useStripScale(tv);
  const size = transportBig * scale;
  useRemoteAction((action) => {
    const isPlay = action === "playPause" || (tv && action === "select");
    if (isPlay) onResume();
    return isPlay;
  });
  return (
    <FocusPressable
      {...preferredFocus(!tv)}
      focusable={!tv}
      accessibilityRole="button"
      accessibilityLabel={t("player.play")}
      onPress={onResume}
      testID="player-ad-resume"
      style={[StyleSheet.absoluteFill, styles.resume]}
    >
      <View
        style={[
          styles.resume,
          { width: size, height: size, borderRadius: size / 2, backgroundColor: c.playerChrome },
        ]}
      >
        <Icon name="play" size={transportIcon * scale} color={c.onPlayer} />
      </View>
    </FocusPressable>
  );
}

/** Says over the picture which ad is on and how long it takes, and lets the viewer skip it. */
export function AdOverlay({ state, place, tv, canSkip, onResume, children, ...skip }: AdOverlayProps) {
  const { c } = useTheme();
  const { t } = useI18n();
  const scale = useStripScale(tv);
  const text = useText(scale);
  const remaining = clockText(state.remainingSec);
  const badge = {
    paddingHorizontal: AD.badgePadX * scale,
    paddingVertical: AD.badgePadY * scale,
    backgroundColor: c.warning,
  };
  return (
    <View testID="player-ad" pointerEvents="box-none" style={StyleSheet.absoluteFill}>
      {onResume && <ResumeAd tv={tv} onResume={onResume} />}
      <View
        testID="player-ad-strip"
        style={[
          styles.strip,
          { start: place.start, end: place.end, bottom: place.bottom },
          {
            gap: AD.gap * scale,
            minHeight: (AD.skip + 2 * AD.padY) * scale,
            paddingHorizontal: AD.padX * scale,
            paddingVertical: AD.padY * scale,
            backgroundColor: c.playerChrome,
          },
        ]}
      >
        <View style={[styles.information, { columnGap: AD.gap * scale, rowGap: AD.rowGap * scale }]}>
          {state.kind === "ad" ? (
            <>
              <View testID="player-ad-badge" style={[styles.badge, badge]}>
                <Text style={text(AD.badgeText, 700, c.ground)}>{t("player.ad")}</Text>
              </View>
              <Text testID="player-ad-counter" style={text(AD.counterText, 400, c.onPlayer)}>
                {`${t("player.adOf", { ad: state.ad, count: state.count })} · ${remaining}`}
              </Text>
            </>
          ) : (
            <>
              <Text testID="player-ad-slate" style={text(AD.slateText, 400, c.onPlayer)}>
                {t("player.slate")}
              </Text>
              <Text testID="player-ad-counter" style={text(AD.slateText, 700, c.onPlayer)}>
                {remaining}
              </Text>
            </>
          )}
        </View>
        {children}
        {state.kind === "ad" && (canSkip ?? state.skippable) && <SkipButton tv={tv} {...skip} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { position: "absolute", flexDirection: "row", alignItems: "center", borderRadius: radius.md },
  information: { flexGrow: 1, flexShrink: 1, flexDirection: "row", flexWrap: "wrap", alignItems: "center" },
  badge: { borderRadius: radius.sm },
  skip: { alignItems: "center", justifyContent: "center", borderRadius: radius.md },
  resume: { alignItems: "center", justifyContent: "center" },
});
