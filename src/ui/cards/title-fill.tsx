import { type StyleProp, StyleSheet, Text, type TextStyle, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { withLetterRoom } from "../theme/letter-room";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";

interface TitleFillProps {
  title: string;
  testID?: string;
  textStyle?: StyleProp<TextStyle>;
  pad?: number;
}

/** The title in the place of the artwork that a card lacks. */
export function TitleFill({ title, testID, textStyle, pad = tokens.space[3] }: TitleFillProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={[StyleSheet.absoluteFill, { justifyContent: "flex-end", padding: pad }]}>
      <Text
        numberOfLines={4}
        testID={testID}
        style={[textStyle ?? withLetterRoom(locale, typeStyle(locale, "poster_title")), { color: c.ink }]}
      >
        {title}
      </Text>
    </View>
  );
}
