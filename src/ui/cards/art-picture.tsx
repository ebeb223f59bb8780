import { Image } from "react-native";
import type { ArtImage } from "../../app/content/artwork";
import { isTV } from "../../platform/device";
import { ART_FILL, ART_RESIZE } from "./card-art";

interface ArtPictureProps {
  art: Pick<ArtImage, "source" | "onError">;
  testID?: string;
}

/** A picture of the catalogue, laid into its frame. */
export const ArtPicture = ({ art, testID }: ArtPictureProps) => (
  <Image
    source={art.source}
    onError={art.onError}
    resizeMode={ART_RESIZE}
    // Decoded at the size of the frame: a home of whole files is more than a small television's memory holds.
    resizeMethod={isTV() ? "resize" : undefined}
    accessibilityIgnoresInvertColors
    testID={testID}
    style={ART_FILL}
  />
);
