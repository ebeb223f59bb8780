import { LinearGradient } from "expo-linear-gradient";
import { useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { clamp } from "vyx-common/models/values";
import { useArtImage } from "../../../app/content/artwork";
import { isLaunchDone } from "../../../app/startup";
import { sideNavLayout } from "../../../nav/side-nav-layout";
import { isRtl, layoutDirection } from "../../../tv/reading-direction";
import { ArtPicture } from "../../../ui/cards/art-picture";
import { ART_FILL } from "../../../ui/cards/card-art";
import { Veil } from "../../../ui/cards/veil";
import { ArtSkeleton } from "../../../ui/status/skeleton";
import { withAlpha } from "../../../ui/theme/colour";
import { useTheme } from "../../../ui/theme/theme";

interface Size {
  width: number;
  height: number;
}

interface Fade {
  /** Share of the way and opacity. */
  stops: readonly (readonly [at: number, alpha: number])[];
  from: "start" | "end" | "bottom";
  /** Share of the picture's height, from the bottom. */
  share?: number;
}

/** Lets the picture run into the ground colour from one side. */
function GroundFade({ stops, from, share = 1 }: Fade) {
  const { c } = useTheme();
  const isLeft = (from === "start") !== isRtl(layoutDirection());
  const [start, end] =
    from === "bottom"
      ? [
          { x: 0, y: 1 },
          { x: 0, y: 0 },
        ]
      : [
          { x: isLeft ? 0 : 1, y: 0 },
          { x: isLeft ? 1 : 0, y: 0 },
        ];
  const [first = c.ground, second = c.ground, ...more] = stops.map(([, alpha]) => withAlpha(c.ground, alpha));
  const [firstAt = 0, secondAt = 1, ...moreAt] = stops.map(([at]) => at);
  return (
    <LinearGradient
      pointerEvents="none"
      colors={[first, second, ...more]}
      locations={[firstAt, secondAt, ...moreAt]}
      start={start}
      end={end}
      style={[styles.fade, { height: `${share * 100}%` }]}
    />
  );
}

/** Left out under the launch screen: nobody would see it, and it would slow the start down. */
function Reveal() {
  const [isSeen] = useState(isLaunchDone);
  return isSeen && <Veil cols={8} rows={4} />;
}

/** The classic hero's picture, in the top corner at the end of the line. */
export function TvHeroArt({ url, size }: { url: string | undefined; size: Size }) {
  const art = useArtImage(url);
  if (!art) return null;
  return (
    <View testID="tv-home-hero-art" pointerEvents="none" style={[styles.art, size]}>
      {art.skeleton ? (
        <ArtSkeleton height={size.height} radius={0} />
      ) : (
        <ArtPicture art={art} testID="tv-home-hero-image" />
      )}
      <Reveal />
      <GroundFade
        from="start"
        stops={[
          [0, 1],
          [0.35, 0],
        ]}
      />
      <GroundFade
        from="bottom"
        share={0.4}
        stops={[
          [0, 1],
          [1, 0],
        ]}
      />
    </View>
  );
}

/** How the shade behind the texts ends: bent, for the eye would see a corner as a line. */
const EASE_OUT = [
  [0.45, 1],
  [0.51, 0.86],
  [0.58, 0.5],
  [0.65, 0.14],
  [0.7, 0],
] as const;

/** Over this share of its width the picture comes out from under the side navigation. */
const NAV_FADE = 0.015;

/** The modern hero's picture, behind everything from edge to edge. */
export function TvModernHeroArt({ url, size, fade }: { url: string | undefined; size: Size; fade: number }) {
  const art = useArtImage(url);
  const navEnd = sideNavLayout(useTheme()).collapsed / size.width;
  const strength = clamp(fade, 0, 1);
  const middle = 0.5 + 0.3 * strength;
  return (
    <View testID="tv-home-modern-art" pointerEvents="none" style={[styles.art, size]}>
      {art && !art.skeleton && (
        <Image
          key={url}
          source={art.source}
          onError={art.onError}
          resizeMode="cover"
          accessibilityIgnoresInvertColors
          testID="tv-home-hero-image"
          style={ART_FILL}
        />
      )}
      <GroundFade
        from="start"
        stops={[
          [navEnd, 1],
          [navEnd + NAV_FADE, 0.65 + 0.25 * strength],
          ...EASE_OUT.map(([at, share]) => [at, share * middle] as const),
        ]}
      />
      <GroundFade
        from="bottom"
        share={0.45}
        stops={[
          [0, 1],
          [1, 0],
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  art: { position: "absolute", top: 0, end: 0, overflow: "hidden" },
  fade: { position: "absolute", start: 0, end: 0, bottom: 0 },
});
