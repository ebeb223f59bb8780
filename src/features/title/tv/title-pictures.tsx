import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import type { TitlePicture } from "vyx-common/tv";
import { useArtImage } from "../../../app/content/artwork";
import { isRtl, layoutDirection } from "../../../tv/reading-direction";
import { ArtPicture } from "../../../ui/cards/art-picture";
import { HIDDEN_FROM_READERS } from "../../../ui/theme/accessibility";
import { withAlpha } from "../../../ui/theme/colour";
import { useTheme } from "../../../ui/theme/theme";

type Stops = readonly (readonly [at: number, alpha: number])[];

/** Behind the texts, from the side at which reading begins. */
const TEXT_FADE: Stops = [
  [0, 0.92],
  [0.38, 0.75],
  [0.62, 0],
];
const FOOT_FADE: Stops = [
  [0.7, 0],
  [1, 1],
];
/** The art ends where the texts begin. */
const EDGE_FADE: Stops = [
  [0, 1],
  [0.3, 0],
];

interface FadeProps {
  stops: Stops;
  down?: boolean;
  testID?: string;
}

/** Lets a picture run into the ground colour. */
export function GroundFade({ stops, down = false, testID }: FadeProps) {
  const { c } = useTheme();
  const [first, second, ...more] = stops.map(([, alpha]) => withAlpha(c.ground, alpha));
  const [firstAt = 0, secondAt = 1, ...moreAt] = stops.map(([at]) => at);
  const from = !down && isRtl(layoutDirection()) ? 1 : 0;
  return (
    <LinearGradient
      pointerEvents="none"
      testID={testID}
      colors={[first ?? c.ground, second ?? c.ground, ...more]}
      locations={[firstAt, secondAt, ...moreAt]}
      start={{ x: from, y: 0 }}
      end={down ? { x: 0, y: 1 } : { x: 1 - from, y: 0 }}
      style={StyleSheet.absoluteFill}
    />
  );
}

function Picture({ url, testID }: TitlePicture) {
  const art = useArtImage(url);
  return (
    <View {...HIDDEN_FROM_READERS} testID={testID} style={StyleSheet.absoluteFill}>
      {art && !art.skeleton && !art.failed && <ArtPicture art={art} />}
    </View>
  );
}

/** Fills the page behind everything. */
export function TitleBackdrop({ picture }: { picture: TitlePicture }) {
  const { width } = useTheme();
  return (
    <View pointerEvents="none" style={[styles.start, { width, height: Math.round((width * 9) / 16) }]}>
      <Picture {...picture} />
      <GroundFade stops={TEXT_FADE} testID="tv-title-backdrop-text-fade" />
      <GroundFade stops={FOOT_FADE} testID="tv-title-backdrop-foot-fade" down />
    </View>
  );
}

interface TitleArtProps {
  picture: TitlePicture;
  size: { width: number; height: number };
}

/** Stands in the corner beside the texts. */
export const TitleArt = ({ picture, size }: TitleArtProps) => (
  <View pointerEvents="none" style={[styles.end, size]}>
    <Picture {...picture} />
    <GroundFade stops={EDGE_FADE} />
    <GroundFade stops={FOOT_FADE} down />
  </View>
);

const styles = StyleSheet.create({
  start: { position: "absolute", top: 0, start: 0 },
  end: { position: "absolute", top: 0, end: 0 },
});
