import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Button, type ButtonVariant } from "../controls/button";
import { Emblem } from "../controls/glyph-tile";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { ROOMY, typeStyle } from "../theme/type-style";
import { stateStyles } from "./state-styles";

export interface StateAction {
  label: string;
  onPress: () => void;
  variant?: ButtonVariant;
  testID?: string;
}

interface EmptyStateProps {
  title?: string;
  message: string;
  action?: StateAction;
  secondaryAction?: Omit<StateAction, "variant">;
  testID?: string;
}

export function EmptyState({ title, message, action, secondaryAction, testID }: EmptyStateProps) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <View style={stateStyles.block}>
      <View
        accessible
        accessibilityRole={title ? "header" : "text"}
        accessibilityLabel={title ? `${title}. ${message}` : message}
        testID={testID}
        style={styles.group}
      >
        <Emblem size={tokens.space[24]} glyph={tokens.space[8]} color={c.brand} />
        {title && (
          <Text style={[typeStyle(locale, "heading"), stateStyles.centred, { color: c.ink }]}>{title}</Text>
        )}
        <Text {...ROOMY} style={[typeStyle(locale, "meta"), stateStyles.centred, { color: c.muted }]}>
          {message}
        </Text>
      </View>
      {action && <Button size="md" variant="secondary" {...action} />}
      {secondaryAction && <Button size="md" {...secondaryAction} variant="secondary" />}
    </View>
  );
}

const styles = StyleSheet.create({ group: { alignItems: "center", gap: tokens.space[4] } });
