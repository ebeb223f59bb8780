import { StyleSheet, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../app/locale-provider";
import { useTvType } from "../../tv/tv-type";
import { useTheme } from "../theme/theme";
import { BrandMark } from "./brand-mark";
import { BRAND_HEADER_GAP, brandMarkSize, type WordmarkBox } from "./tv-brand-header-size";
import { Wordmark } from "./wordmark";

/** The brand at the top of a TV screen. */
export function TvBrandHeader({ wordmark }: { wordmark: WordmarkBox }) {
  const theme = useTheme();
  const { locale } = useI18n();
  const { size } = useTvType();
  return (
    <View testID="tv-brand-header" style={styles.row}>
      <BrandMark size={brandMarkSize(theme)} label={brand.name[locale]} />
      <Wordmark numberOfLines={1} style={size(wordmark.size, wordmark.line, 500)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: BRAND_HEADER_GAP },
});
