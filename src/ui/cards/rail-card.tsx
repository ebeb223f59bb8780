import { StyleSheet, Text, View } from "react-native";
import type { CardItem } from "vyx-common/models/home";
import { useArtImage } from "../../app/content/artwork";
import { useI18n } from "../../app/locale-provider";
import { Badge } from "../controls/badge";
import { ProgressBar } from "../controls/progress-bar";
import { ArtSkeleton } from "../status/skeleton";
import { withLetterRoom } from "../theme/letter-room";
import { SIZES } from "../theme/sizes";
import { useTheme } from "../theme/theme";
import { type TypeRole, tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { ArtPicture } from "./art-picture";
import { Card } from "./card";
import { cardArt, withLogoAlt } from "./card-art";
import { CardLogo } from "./card-logo";
import { CARD_SHAPES, type CardShape, cardSize } from "./card-shape";
import { TitleFill } from "./title-fill";

interface RailCardProps {
  item: CardItem;
  shape: CardShape;
  onPress?: () => void;
}

function RankChip({ rank }: { rank: number }) {
  const { c } = useTheme();
  return (
    <View testID={`top10-rank-${rank}`} style={[styles.rank, { backgroundColor: c.scrimStrong }]}>
      <Text style={[typeStyle("en", "rail_title", 600), styles.rankNumber, { color: c.ink }]}>{rank}</Text>
    </View>
  );
}

export function RailCard({ item, shape, onPress }: RailCardProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const image = useArtImage(item.image?.url);
  const logo = useArtImage(item.logo?.url);
  const art = cardArt(item, { image: image?.failed, logo: logo?.failed });

  const { width, height } = cardSize(shape);
  const upright = shape === "vertical-132";
  const borderRadius = upright ? tokens.radius.lg : tokens.radius.md;
  const rank = CARD_SHAPES[shape].ranked ? item.rank : undefined;
  const name = item.label ?? item.title;
  const label = rank === undefined ? name : `${t("rail.rank", { n: rank })} ${name}`;
  const named = !art.nameTile && (item.logo || item.subtitle);
  const type = (role: TypeRole) => withLetterRoom(locale, typeStyle(locale, role));
  const line = [type("label"), { color: c.ink }];

  return (
    <View style={[styles.column, { width }]}>
      <Card
        accessibilityLabel={withLogoAlt(label, item.logo)}
        testID={`card-${item.id}`}
        style={{ width, height, borderRadius }}
        onPress={onPress}
      >
        {art.cover &&
          image &&
          (image.skeleton ? (
            <ArtSkeleton height={height} radius={borderRadius} testID={`card-art-skeleton-${item.id}`} />
          ) : (
            <ArtPicture art={image} testID={`card-art-${item.id}`} />
          ))}
        {art.logo && logo && !logo.skeleton && (
          <CardLogo
            img={logo}
            width={width}
            height={height}
            over={art.over}
            radius={tokens.radius.md}
            testID={`card-logo-${item.id}`}
          />
        )}
        {rank !== undefined && <RankChip rank={rank} />}
        {rank === undefined && item.badge && (
          <View style={styles.badge}>
            <Badge variant="new" label={item.badge} />
          </View>
        )}
        {item.duration && (
          <View style={styles.duration}>
            <Badge
              variant="rating"
              label={item.duration}
              accessibilityLabel={t("rail.duration", { duration: item.duration })}
            />
          </View>
        )}
        {art.nameTile && <TitleFill title={item.title} testID={`card-title-${item.id}`} />}
      </Card>
      {item.progress !== undefined && <ProgressBar percent={item.progress} label={item.title} />}
      {named && (
        <Text numberOfLines={1} testID={`card-name-${item.id}`} style={line}>
          {item.title}
        </Text>
      )}
      {item.subtitle && (
        <Text numberOfLines={1} testID={`card-channel-${item.id}`} style={line}>
          {item.subtitle}
        </Text>
      )}
      {item.meta && (
        <Text numberOfLines={1} style={[type(upright ? "caption" : "meta"), { color: c.muted }]}>
          {item.meta}
        </Text>
      )}
    </View>
  );
}

const INSET = tokens.space[2];

const styles = StyleSheet.create({
  column: { gap: 1.5 * tokens.space[1] },
  rank: {
    position: "absolute",
    top: INSET,
    start: INSET,
    minWidth: SIZES.rank.min,
    minHeight: SIZES.rank.min,
    borderRadius: tokens.radius.sm,
    alignItems: "center",
    justifyContent: "center",
  },
  rankNumber: { fontSize: SIZES.rank.size, fontVariant: ["tabular-nums"] },
  badge: { position: "absolute", top: INSET, start: INSET, end: INSET },
  duration: { position: "absolute", top: INSET, end: INSET },
});
