import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { useRefusal } from "./form-context";

export interface FieldTexts {
  label: string;
  help?: string;
  /** Takes the place of the help. */
  error?: string;
}

export function Field({ label, help, error, children }: FieldTexts & { children?: ReactNode }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  const caption = typeStyle(locale, "caption");
  const view = useRefusal(Boolean(error));
  return (
    <View ref={view} collapsable={false} style={styles.field}>
      <Text style={[typeStyle(locale, "label"), { color: c.ink }]}>{label}</Text>
      {children}
      {error ? (
        <View accessibilityRole="alert" style={styles.error}>
          <Icon name="alert" size={18} color={c.danger} />
          <Text style={[caption, styles.errorText, { color: c.danger }]}>{error}</Text>
        </View>
      ) : (
        Boolean(help) && <Text style={[caption, { color: c.muted }]}>{help}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: tokens.space[1] },
  error: { flexDirection: "row", alignItems: "center", gap: tokens.space[1] },
  errorText: { flex: 1 },
});
