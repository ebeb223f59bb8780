import type { CSSProperties, SyntheticEvent } from "react";
import type { ImageProps, ImageResizeMode } from "react-native";
import { StyleSheet, unstable_createElement, Image as WebImage } from "react-native-web";
import { hostProps } from "../host-props";

type Fit = CSSProperties["objectFit"];

const FITS: Partial<Record<ImageResizeMode, Fit>> = {
  cover: "cover",
  contain: "contain",
  stretch: "fill",
  center: "scale-down",
};

const uriOf = (source: ImageProps["source"]) =>
  typeof source === "object" && source !== null && "uri" in source ? source.uri : undefined;

const failure = (uri: string) => ({ nativeEvent: { error: `Failed to load resource ${uri}` } });

const loaded = ({ currentTarget }: SyntheticEvent<HTMLImageElement>, uri: string) => ({
  nativeEvent: { source: { uri, width: currentTarget.naturalWidth, height: currentTarget.naturalHeight } },
});

/**
 * A picture as one element of the page. react-native-web's takes four, draws three times and measures itself, which a
 * screen full of cards can't afford; it still draws what this can't.
 */
function Image(props: ImageProps) {
  const {
    source,
    resizeMode,
    resizeMethod,
    onLoad,
    onLoadEnd,
    onError,
    style,
    accessibilityIgnoresInvertColors,
    ...rest
  } = props;
  const uri = uriOf(source);
  const fit = FITS[resizeMode ?? "cover"];
  const { onLayout, onLoadStart, blurRadius, tintColor, defaultSource } = props;
  if (!uri || !fit || onLayout || onLoadStart || blurRadius || tintColor || defaultSource) {
    return <WebImage {...props} />;
  }
  return unstable_createElement("img", {
    ...hostProps(rest),
    src: uri,
    alt: props.accessibilityLabel ?? props.alt ?? "",
    draggable: false,
    onLoad(event: SyntheticEvent<HTMLImageElement>) {
      delete event.currentTarget.dataset.failed;
      onLoad?.(loaded(event, uri) as Parameters<typeof onLoad>[0]);
      onLoadEnd?.();
    },
    onError({ currentTarget }: SyntheticEvent<HTMLImageElement>) {
      // Browsers draw an icon for a broken image, devices nothing.
      currentTarget.dataset.failed = "";
      onError?.(failure(uri) as Parameters<typeof onError>[0]);
      onLoadEnd?.();
    },
    style: [styles.image, style, { objectFit: fit }],
  });
}

const styles = StyleSheet.create({ image: { overflow: "hidden" } });

const { getSize, prefetch, queryCache } = WebImage;

export default Object.assign(Image, { getSize, prefetch, queryCache });
