/*
 * Shows the TV's buttons and text fields, each with a target whose testID names it within the
 * gallery. The buttons come from a table of looks, and the fields share one text. Both groups lie
 * in a section that wraps them in a focus zone.
 */
import { useState } from "react";
import { View } from "react-native";
import { useI18n } from "../../app/locale-provider";
import { TvButton, type TvButtonProps } from "../../ui/tv/tv-button";
import { TvTextField } from "../../ui/tv/tv-text-field";
import { Section } from "./tv-section";

/**
 * The key serves as React key and testID, so it must stay unique. The type leaves out target
 * because it is made from that key, and the entries are drawn in the order written.
 */
const BUTTONS: Readonly<Record<string, Omit<TvButtonProps, "target">>> = {
  secondary: {},
  selected: { selected: true },
  primary: { variant: "primary" },
  spotlight: { variant: "spotlight", icon: "play" },
  icon: { icon: "plus" },
  iconOnly: { icon: "info", iconOnly: true },
  glass: { icon: "check", iconOnly: true, glass: true },
  disabled: { disabled: true },
  busy: { busy: true },
  covered: { busy: "spinner" },
  coveredPrimary: { busy: "spinner", variant: "primary" },
  spinner: { spinner: true },
};

export function Buttons() {
  const { locale, t } = useI18n();
  return (
    <Section name="Buttons">
      {Object.entries(BUTTONS).map(([name, look]) => (
        <TvButton key={name} {...look} target={{ testID: name }} label={t("home.play")} lang={locale} />
      ))}
    </Section>
  );
}

export function Fields() {
  const { locale, t } = useI18n();
  const [text, setText] = useState("");
  // All three fields show this one text, so typing in one changes the others. The code field's
  // limit of 6 is its own prop and isn't applied to the shared state.
  const field = { lang: locale, value: text, onChangeText: setText };
  return (
    <Section name="Fields">
      <View style={{ width: 480 }}>
        <TvTextField
          {...field}
          target={{ testID: "field" }}
          label={t("nav.search")}
          placeholder={t("nav.search")}
        />
      </View>
      <View style={{ width: 480 }}>
        <TvTextField
          {...field}
          target={{ testID: "ltr" }}
          label={t("nav.search")}
          ltr
          error={t("common.loadError")}
        />
      </View>
      <View style={{ width: 320 }}>
        <TvTextField {...field} target={{ testID: "code" }} label={t("nav.search")} code maxLength={6} />
      </View>
    </Section>
  );
}
