import type { Ref } from "react";
import { type FocusEvent, StyleSheet, Text, View } from "react-native";
import type { CardShape } from "vyx-common/models/content";
import type { CardItem } from "vyx-common/models/home";
import { useArtImage } from "../../app/content/artwork";
import { useI18n } from "../../app/locale-provider";
import type { FocusTargetProps } from "../../tv/focus-order";
import { tvCardSize } from "../../tv/rail/card-size";
import { useTvType } from "../../tv/tv-type";
import { ArtPicture } from "../cards/art-picture";
import { cardArt, withLogoAlt } from "../cards/card-art";
import { CardLogo } from "../cards/card-logo";
import { TitleFill } from "../cards/title-fill";
import { ProgressBar } from "../controls/progress-bar";
import { ArtSkeleton } from "../status/skeleton";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { CardShell } from "./card-shell";
import { cardLabel } from "./spoken-label";

export interface TvCardProps {
  ref?: Ref<View>;
  item: CardItem;
  shape: CardShape;
  target: FocusTargetProps;
  /** For an item whose label tells everything about it. */
  accessibilityLabel?: string;
  /** No other card follows in its row. */
  isLast?: boolean;
  onPress?: () => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
}

export function TvCard({ item, shape, target, accessibilityLabel, ...shell }: TvCardProps) {
  const theme = useTheme();
  const { c } = theme;
  const { t } = useI18n();
  const { type } = useTvType();
  const image = useArtImage(item.image?.url);
  const logo = useArtImage(item.logo?.url);
  const art = cardArt(item, { image: image?.failed, logo: logo?.failed });

  const { width, height } = tvCardSize(shape, theme);
  const { testID } = target;
  const caption = (
    <>
      {!art.nameTile && (
        <Text numberOfLines={1} style={[type("tv_label"), { color: c.ink }]}>
          {item.title}
        </Text>
      )}
      {item.meta ? (
        <Text numberOfLines={1} style={[type("tv_label", 400), { color: c.muted }]}>
          {item.meta}
        </Text>
      ) : null}
    </>
  );

  return (
    <CardShell
      {...shell}
      target={target}
      shape={shape}
      accessibilityLabel={accessibilityLabel ?? withLogoAlt(cardLabel(item, t), item.logo)}
      caption={caption}
    >
      {art.cover && image?.skeleton && (
        <ArtSkeleton height={height} radius={tokens.radius.lg} testID={`${testID}-art-skeleton`} />
      )}
      {art.cover && image && !image.skeleton && <ArtPicture art={image} testID={`${testID}-art`} />}
      {art.logo && logo && !logo.skeleton && (
        <CardLogo
          img={logo}
          width={width}
          height={height}
          over={art.over}
          radius={tokens.radius.md}
          testID={`${testID}-logo`}
        />
      )}
      {art.nameTile && (
        <View style={[StyleSheet.absoluteFill, item.progress !== undefined && styles.aboveProgress]}>
          <TitleFill
            title={item.title}
            textStyle={type("tv_label")}
            pad={tokens.space[4]}
            testID={`${testID}-title`}
          />
        </View>
      )}
      {item.rank !== undefined && (
        <View testID={`${testID}-rank`} style={[styles.rank, { backgroundColor: c.scrimStrong }]}>
          <Text style={[type("tv_heading", 600), styles.digits, { color: c.ink }]}>{item.rank}</Text>
        </View>
      )}
      {item.progress !== undefined && (
        <View style={styles.progress}>
          <ProgressBar percent={item.progress} size="tv" />
        </View>
      )}
    </CardShell>
  );
}

const INSET = tokens.space[3];

const styles = StyleSheet.create({
  rank: {
    position: "absolute",
    top: INSET,
    start: INSET,
    paddingHorizontal: tokens.space[3],
    borderRadius: tokens.radius.sm,
  },
  digits: { fontVariant: ["tabular-nums"] },
  aboveProgress: { bottom: INSET },
  progress: { position: "absolute", start: tokens.space[4], end: tokens.space[4], bottom: INSET },
});
