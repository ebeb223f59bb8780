import { StyleSheet, Text, View } from "react-native";
import { ltrIsolate } from "vyx-common/i18n";
import { identityInitial } from "vyx-common/models/sign-in";
import { useI18n } from "../../app/locale-provider";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { FITTED, typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";
import { TextAction } from "./text-action";

interface IdentityChipProps {
  /** The e-mail address or telephone number. */
  shown: string;
  initial?: string;
  onChange: () => void;
}

/** Whose sign-in this is, and the way to another. */
export function IdentityChip({ shown, initial = identityInitial(shown), onChange }: IdentityChipProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <View style={[styles.chip, { backgroundColor: c.surface }]}>
      <View style={[styles.avatar, { backgroundColor: c.tileSlate }]}>
        <Text {...FITTED} style={[typeStyle("en", "heading"), { color: c.ground }]}>
          {initial}
        </Text>
      </View>
      <Text
        numberOfLines={1}
        ellipsizeMode="middle"
        style={[typeStyle("en", "body", 500), styles.shown, { color: c.ink }]}
      >
        {ltrIsolate(shown)}
      </Text>
      <TextAction
        text={t("signin.change")}
        locale={locale}
        color={c.brand}
        accessibilityLabel={t("signin.changeLabel", { destination: shown })}
        onPress={onChange}
        testID="auth-change"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: "row",
    alignItems: "center",
    gap: tokens.space[3],
    padding: tokens.space[2],
    borderRadius: tokens.radius.md,
  },
  avatar: {
    width: FORM.avatar,
    height: FORM.avatar,
    borderRadius: tokens.radius.md,
    alignItems: "center",
    justifyContent: "center",
  },
  shown: { flex: 1 },
});
