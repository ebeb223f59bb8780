import { Text, View } from "react-native";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";

interface ProgrammeDetailProps {
  title?: string;
  meta?: string;
  error: string | null;
}

/** Details that don't fit into the focused cell. */
export function ProgrammeDetail({ title, meta, error }: ProgrammeDetailProps) {
  const { c } = useTheme();
  const { type } = useTvType();
  const minHeight = type("tv_body").lineHeight + type("tv_label").lineHeight;
  return (
    <View testID="tv-live-detail" accessibilityLiveRegion="polite" style={{ minHeight }}>
      {title !== undefined && (
        <Text numberOfLines={1} style={[type("tv_body", 500), { color: c.ink }]}>
          {title}
        </Text>
      )}
      {meta !== undefined && (
        <Text numberOfLines={1} style={[type("tv_label", 400), { color: c.muted }]}>
          {meta}
        </Text>
      )}
      {error !== null && (
        <Text testID="tv-live-detail-error" style={[type("tv_label"), { color: c.danger }]}>
          {error}
        </Text>
      )}
    </View>
  );
}
