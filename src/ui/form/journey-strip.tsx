import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { Icon } from "../controls/icon";
import { useTheme } from "../theme/theme";
import { tokens } from "../theme/tokens";
import { typeStyle } from "../theme/type-style";
import { FORM } from "./form-metrics";

interface JourneyStripProps {
  /** All different. */
  steps: readonly string[];
  current: number;
}

const DOT = 8;
const CHECK = 14;

export function JourneyStrip({ steps, current }: JourneyStripProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();

  const drawStep = (step: string, index: number) => {
    const done = index < current;
    const now = index === current;
    const upcoming = now ? c.onBrand : c.muted;
    const label = done
      ? t("signin.journeyDone", { step })
      : t("signin.journeyStep", { step, n: index + 1, total: steps.length });
    return (
      <View
        key={step}
        accessible
        accessibilityLabel={label}
        accessibilityState={{ selected: now }}
        style={[styles.step, { backgroundColor: now ? c.brand : c.surface }]}
      >
        {done && <Icon name="check" size={CHECK} color={c.ink} />}
        {!done && !now && <View style={[styles.dot, { backgroundColor: c.faint }]} />}
        <Text style={[typeStyle(locale, "caption", 500), styles.label, { color: done ? c.ink : upcoming }]}>
          {step}
        </Text>
      </View>
    );
  };

  return (
    <View accessibilityLabel={t("signin.journey")} style={[styles.track, { backgroundColor: c.line }]}>
      {steps.map(drawStep)}
    </View>
  );
}

const styles = StyleSheet.create({
  track: {
    flexDirection: "row",
    gap: FORM.grout,
    padding: FORM.grout,
    borderRadius: tokens.radius.md,
  },
  step: {
    flex: 1,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: tokens.space[1],
    minHeight: FORM.journey,
    borderRadius: tokens.radius.md - FORM.grout,
  },
  dot: { width: DOT, height: DOT, borderRadius: FORM.grout },
  label: { flexShrink: 1, textAlign: "center" },
});
