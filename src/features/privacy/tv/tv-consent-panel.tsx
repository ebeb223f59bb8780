import { StyleSheet, Text, View } from "react-native";
import { safeFrame } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { FocusRow, FocusZone } from "../../../tv/focus-zone";
import { useTvType } from "../../../tv/tv-type";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TvButton } from "../../../ui/tv/tv-button";
import { type ConsentQuestion, type ConsentQuestionProps, useConsentQuestion } from "../use-consent-question";
import { TvEssential } from "./tv-essential";
import { TvPrivacyPolicy } from "./tv-privacy-policy";
import { TvSwitchRow } from "./tv-switch-row";
import { usePanelFocus } from "./use-panel-focus";

interface ControlsProps {
  question: ConsentQuestion;
  control: ReturnType<typeof usePanelFocus>;
  gap: number;
  /** Only after a failed save may the viewer leave without a choice. */
  onClose: (() => void) | undefined;
}

function CloseButton({ control, onPress }: { control: ControlsProps["control"]; onPress: () => void }) {
  const { locale, t } = useI18n();
  return <TvButton {...control("close")} label={t("title.close")} lang={locale} onPress={onPress} />;
}

function Choices({ question, control, gap, onClose }: ControlsProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();
  const { busy, acceptAll, rejectAll, manage } = question;
  return (
    <>
      <Text style={[type("tv_body"), { color: c.muted }]}>{t("consent.body")}</Text>
      <View style={[styles.row, { gap }]}>
        <View style={styles.choice}>
          <TvButton
            {...control("accept")}
            label={t("consent.acceptAll")}
            lang={locale}
            busy={busy === "accept"}
            onPress={acceptAll}
          />
        </View>
        <View style={styles.choice}>
          <TvButton
            {...control("reject")}
            label={t("consent.rejectAll")}
            lang={locale}
            busy={busy === "reject"}
            onPress={rejectAll}
          />
        </View>
        <View style={styles.choice}>
          <TvButton
            {...control("manage")}
            label={t("consent.manage")}
            lang={locale}
            busy={busy !== null}
            onPress={manage}
          />
        </View>
      </View>
      {onClose && (
        <FocusRow style={styles.row}>
          <CloseButton control={control} onPress={onClose} />
        </FocusRow>
      )}
    </>
  );
}

function Categories({ question, control, gap, onClose }: ControlsProps) {
  const { locale, t } = useI18n();
  const { choices, change, busy, saveChoices } = question;
  return (
    <>
      <TvEssential />
      <TvSwitchRow
        {...control("analytics")}
        label={t("consent.analytics")}
        help={t("consent.analyticsBody")}
        value={choices.analytics}
        onChange={(analytics) => change({ analytics })}
        busy={busy !== null}
      />
      <TvSwitchRow
        {...control("advertising")}
        label={t("consent.advertising")}
        help={t("consent.advertisingBody")}
        value={choices.advertising}
        onChange={(advertising) => change({ advertising })}
        busy={busy !== null}
      />
      <View style={[styles.row, { gap }]}>
        <TvButton
          {...control("save")}
          variant="primary"
          label={t("consent.save")}
          lang={locale}
          busy={busy === "save"}
          onPress={saveChoices}
        />
        {onClose && <CloseButton control={control} onPress={onClose} />}
      </View>
    </>
  );
}

/** The prompt on a television: it covers the screen and keeps focus and the remote control to itself. */
export function TvConsentPanel(props: ConsentQuestionProps) {
  const question = useConsentQuestion(props);
  const control = usePanelFocus(question.view, question.back);
  const theme = useTheme();
  const { t } = useI18n();
  const { scale, type } = useTvType();
  const { c } = theme;
  const frame = safeFrame(theme);
  const gap = Math.round(tokens.space[8] * scale);
  const onClose = question.failed ? props.onClose : undefined;
  const Controls = question.view === "choices" ? Choices : Categories;
  return (
    <View
      accessibilityViewIsModal
      testID="tv-consent"
      style={[StyleSheet.absoluteFill, { backgroundColor: c.ground }]}
    >
      <FocusZone trap style={[styles.content, { gap, paddingHorizontal: frame.x, paddingVertical: frame.y }]}>
        <Text accessibilityRole="header" style={[type("tv_title", 600), { color: c.ink }]}>
          {t("consent.title")}
        </Text>
        {question.failed && (
          <Text
            accessibilityLiveRegion="polite"
            testID="tv-consent-save-failed"
            style={[type("tv_body"), { color: c.danger }]}
          >
            {t("consent.saveFailed")}
          </Text>
        )}
        <Controls question={question} control={control} gap={gap} onClose={onClose} />
        <TvPrivacyPolicy />
      </FocusZone>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, justifyContent: "center" },
  row: { flexDirection: "row" },
  choice: { flex: 1 },
});
