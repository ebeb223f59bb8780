/*
 * Draws the phone's buttons, badges, filter chips, spinners, brand marks and icons, grouped in
 * named sections. The buttons and badges come from lists of variants, and the icons from the keys
 * of the shared shape table, so a new shape appears here by itself. Most words go through the
 * translator, which shows the controls at the lengths of the current language. The chosen chip is
 * the one piece of state; the rest is fixed by props.
 */
import { useState } from "react";
import { useI18n } from "../../app/locale-provider";
import { BrandMark } from "../../ui/brand/brand-mark";
import { Wordmark } from "../../ui/brand/wordmark";
import { Badge, type BadgeVariant } from "../../ui/controls/badge";
import { Button, type ButtonVariant } from "../../ui/controls/button";
import { ChipGroup, FilterChip } from "../../ui/controls/filter-chip";
import { Icon, type IconName } from "../../ui/controls/icon";
import { ICON_SHAPES } from "../../ui/controls/icon-shapes";
import { Spinner } from "../../ui/status/spinner";
import { useTheme } from "../../ui/theme/theme";
import { typeStyle } from "../../ui/theme/type-style";
import { Row, Section } from "./phone-section";

/**
 * Each entry becomes a row of three buttons: the default size with an icon, then md and sm without
 * one. The type rejects an unknown name, but a variant added to the union and not to this list
 * gives no error and is simply not drawn.
 */
const VARIANTS: ButtonVariant[] = ["primary", "secondary", "ghost", "danger", "spotlight", "veil"];
const BADGES: BadgeVariant[] = ["live", "new", "kids", "soft", "rating", "quality"];

export function Buttons() {
  const { t } = useI18n();
  // Two words serve nearly all the buttons, as their look is on show and none has a press handler.
  // The icon-only ones get a label too, though it isn't their visible content.
  const play = t("home.play");
  const retry = t("common.retry");
  return (
    <>
      <Section name="Button">
        {VARIANTS.map((variant) => (
          <Row key={variant}>
            <Button variant={variant} label={play} icon="play" />
            <Button variant={variant} size="md" label={retry} />
            <Button variant={variant} size="sm" label={t("signin.change")} />
          </Row>
        ))}
      </Section>
      <Section name="Button, other states">
        <Row>
          <Button label={play} disabled />
          <Button label={play} busy />
          <Button label={play} icon="play" busy spinnerOnly />
          <Button label={play} icon="play" />
        </Row>
        <Row>
          <Button variant="secondary" glass label={retry} />
          <Button glass label={retry} />
          <Button variant="ghost" danger icon="trash" label={t("mystuff.undo")} />
        </Row>
        <Row>
          {(["lg", "md", "sm"] as const).map((size) => (
            <Button key={size} variant="veil" size={size} icon="plus" iconOnly label={retry} />
          ))}
          <Button variant="secondary" icon="share" iconOnly busy spinnerOnly label={retry} />
        </Row>
      </Section>
    </>
  );
}

export function SmallParts() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // Holds the position of the chosen chip, not its text, so the choice outlives a change of
  // language: with 1 chosen, the second chip stays selected when its label is translated anew.
  const [chosen, choose] = useState(0);
  // Each text is also its chip's React key, so the three must differ in each language.
  const labels = [t("home.chipAll"), t("home.kind.film"), t("home.kind.series")];
  return (
    <>
      <Section name="Badge">
        <Row>
          {BADGES.map((variant) => (
            <Badge key={variant} variant={variant} label={variant === "live" ? t("match.live") : "13+"} />
          ))}
        </Row>
      </Section>
      <Section name="FilterChip">
        <Row>
          <ChipGroup>
            {labels.map((label, index) => (
              <FilterChip
                key={label}
                label={label}
                selected={index === chosen}
                onPress={() => choose(index)}
              />
            ))}
          </ChipGroup>
        </Row>
      </Section>
      <Section name="Spinner">
        <Row>
          {[20, 24, 48].map((size) => (
            <Spinner key={size} size={size} />
          ))}
        </Row>
      </Section>
      <Section name="Brand">
        <Row>
          <BrandMark size={28} label="Pandovira" />
          <Wordmark style={typeStyle(locale, "heading")} />
        </Row>
      </Section>
      <Section name="Icon">
        <Row>
          {(Object.keys(ICON_SHAPES) as IconName[]).map((name) => (
            <Icon key={name} name={name} color={c.ink} />
          ))}
        </Row>
      </Section>
    </>
  );
}
