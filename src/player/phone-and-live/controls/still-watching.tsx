import { useRef } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useI18n } from "../../../app/locale-provider";
import { Overlay } from "../../../ui/controls/overlay";
import { SIZES } from "../../../ui/theme/sizes";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { ButtonRow, RowButton } from "./button-row";

const { radius, space } = tokens;

interface StillWatchingProps {
  title: string;
  onBack: () => void;
  onContinue: () => void;
}

/** Asks after a row of episodes that started by themselves. */
export function StillWatching({ title, onBack, onContinue }: StillWatchingProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const heading = useRef<Text>(null);
  return (
    <Overlay onClose={onBack} heading={heading}>
      <View testID="player-still-watching" style={[styles.cover, { backgroundColor: c.scrimStrong }]}>
        <View style={[styles.panel, { backgroundColor: c.raised }]}>
          <Text
            ref={heading}
            accessibilityRole="header"
            style={[typeStyle(locale, "title", 500), { color: c.ink }]}
          >
            {t("player.stillWatching", { title })}
          </Text>
          <Text style={[typeStyle(locale, "body"), { color: c.muted }]}>{t("player.stillWatchingBody")}</Text>
          <ButtonRow>
            <RowButton
              variant="secondary"
              label={t("player.backToBrowse")}
              onPress={onBack}
              testID="still-back"
            />
            <RowButton label={t("player.continue")} onPress={onContinue} testID="still-continue" />
          </ButtonRow>
        </View>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
    padding: space[6],
  },
  panel: {
    gap: space[4],
    width: "100%",
    maxWidth: SIZES.player.sheetWidth,
    padding: space[6],
    borderRadius: radius.lg,
  },
});
