/*
 * Draws one card's picture at the size its caller gives, inside a frame that takes the press, the
 * ref and the spoken label. What the artwork hook returns decides between the title, a skeleton
 * and the picture, and the tile keeps its dimensions whichever of them shows.
 */
import type { Ref } from "react";
import type { View } from "react-native";
import type { MyStuffCard } from "vyx-common/models/my-stuff";
import { useArtImage } from "../../app/content/artwork";
import { ArtPicture } from "../../ui/cards/art-picture";
import { Card } from "../../ui/cards/card";
import { TitleFill } from "../../ui/cards/title-fill";
import { ArtSkeleton } from "../../ui/status/skeleton";
import { tokens } from "../../ui/theme/tokens";

interface MyListTileProps {
  ref?: Ref<View>;
  item: Pick<MyStuffCard, "title" | "image" | "label">;
  width: number;
  height: number;
  testID: string;
  /** Without it the tile is only a picture. */
  onPress?: () => void;
}

export function MyListTile({ ref, item, width, height, testID, onPress }: MyListTileProps) {
  const art = useArtImage(item.image?.url);
  const borderRadius = tokens.radius.md;
  // Missing art has to be ruled out before `skeleton` is read. Failed art falls back to the title
  // too, so the tile still tells what it stands for.
  const picture = () => {
    if (!art || art.failed) return <TitleFill title={item.title} testID={`${testID}-title`} />;
    if (art.skeleton) return <ArtSkeleton height={height} radius={borderRadius} />;
    return <ArtPicture art={art} testID={`${testID}-art`} />;
  };
  return (
    <Card
      ref={ref}
      accessibilityLabel={item.label}
      onPress={onPress}
      testID={testID}
      style={{ width, height, borderRadius }}
    >
      {picture()}
    </Card>
  );
}
