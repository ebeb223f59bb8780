import { Image } from "react-native";
import type { ArtImage } from "../../app/content/artwork";
import { ART_FILL, ART_RESIZE } from "./card-art";

/** A picture of the catalogue, laid into its frame. */
export const ArtPicture = ({ art, testID }: { art: ArtImage; testID?: string }) => (
  <Image
    source={art.source}
    onError={art.onError}
    resizeMode={ART_RESIZE}
    accessibilityIgnoresInvertColors
    testID={testID}
    style={ART_FILL}
  />
);
