import { Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Button } from "../controls/button";
import { Emblem } from "../controls/glyph-tile";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { ROOMY, typeStyle } from "../theme/type-style";
import { stateStyles } from "./state-styles";
import { useTryAgain } from "./use-try-again";

interface ErrorStateProps {
  title?: string;
  message?: string;
  onRetry?: () => void;
  testID?: string;
}

export function ErrorState({ title, message, onRetry, testID }: ErrorStateProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const tryAgain = useTryAgain(onRetry);
  return (
    <View accessibilityRole="alert" testID={testID} style={stateStyles.block}>
      <Emblem size={tokens.space[16]} glyph={tokens.space[6]} color={c.danger} />
      {title && (
        <Text
          accessibilityRole="header"
          style={[typeStyle(locale, "heading"), stateStyles.centred, { color: c.ink }]}
        >
          {title}
        </Text>
      )}
      <Text {...ROOMY} style={[typeStyle(locale, "meta"), stateStyles.centred, { color: c.muted }]}>
        {message ?? t("common.loadError")}
      </Text>
      {onRetry && <Button variant="secondary" size="md" {...tryAgain} />}
    </View>
  );
}
