import { View } from "react-native";
import type { ArtImage } from "../../app/content/artwork";
import { ArtPicture } from "./art-picture";
import { logoBox } from "./card-art";

interface CardLogoProps {
  img: ArtImage;
  /** Size of the card, not of the logo. */
  width: number;
  height: number;
  over: boolean;
  radius: number;
  testID?: string;
}

export function CardLogo({ img, width, height, over, radius, testID }: CardLogoProps) {
  return (
    <View
      pointerEvents="none"
      testID={testID}
      style={{
        position: "absolute",
        overflow: "hidden",
        borderRadius: over ? radius : 0,
        ...logoBox(width, height, over),
      }}
    >
      <ArtPicture art={img} />
    </View>
  );
}
