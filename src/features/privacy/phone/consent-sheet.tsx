import { Modal, ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useI18n } from "../../../app/locale-provider";
import { Button } from "../../../ui/controls/button";
import { Banner } from "../../../ui/form/banner";
import { TopBarButton } from "../../../ui/form/top-bar-button";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { type ConsentQuestion, type ConsentQuestionProps, useConsentQuestion } from "../use-consent-question";
import { ConsentCategories } from "./consent-categories";
import { PrivacyPolicyLink } from "./privacy-policy-link";

function Choices({ question }: { question: ConsentQuestion }) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { busy, acceptAll, rejectAll, manage } = question;
  const button = { variant: "secondary", disabled: busy !== null } as const;
  return (
    <>
      <Text style={[typeStyle(locale, "body"), { color: c.muted }]}>{t("consent.body")}</Text>
      <View style={styles.buttons}>
        <Button
          {...button}
          testID="consent-accept"
          label={t("consent.acceptAll")}
          busy={busy === "accept"}
          onPress={acceptAll}
        />
        <Button
          {...button}
          testID="consent-reject"
          label={t("consent.rejectAll")}
          busy={busy === "reject"}
          onPress={rejectAll}
        />
        <Button {...button} testID="consent-manage" label={t("consent.manage")} onPress={manage} />
      </View>
    </>
  );
}

function Categories({ question }: { question: ConsentQuestion }) {
  const { t } = useI18n();
  const { choices, change, busy, saveChoices } = question;
  return (
    <>
      <ConsentCategories value={choices} onChange={change} disabled={busy !== null} />
      <Button testID="consent-save" label={t("consent.save")} busy={busy === "save"} onPress={saveChoices} />
    </>
  );
}

/** The prompt on a phone. Only a choice or Back closes it. */
export function ConsentSheet(props: ConsentQuestionProps) {
  const question = useConsentQuestion(props);
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <Modal transparent animationType="slide" onRequestClose={question.back}>
      <View style={[styles.window, { paddingTop: top, backgroundColor: c.scrim }]}>
        <View
          accessibilityViewIsModal
          // A browser would focus the dialog's first button, and no choice may stand out.
          focusable={false}
          testID="consent-sheet"
          style={[styles.sheet, { backgroundColor: c.raised }]}
        >
          <View style={styles.head}>
            <View style={styles.titleRow}>
              <Text
                accessibilityRole="header"
                style={[typeStyle(locale, "heading"), styles.title, { color: c.ink }]}
              >
                {t("consent.title")}
              </Text>
              {question.failed && (
                <TopBarButton
                  icon="close"
                  label={t("title.close")}
                  onPress={props.onClose}
                  testID="consent-close"
                />
              )}
            </View>
            {question.failed && <Banner testID="consent-save-failed" message={t("consent.saveFailed")} />}
          </View>
          <ScrollView
            // Each view starts at its top.
            key={question.view}
            contentContainerStyle={[styles.content, { paddingBottom: bottom + tokens.space[4] }]}
          >
            {question.view === "choices" ? (
              <Choices question={question} />
            ) : (
              <Categories question={question} />
            )}
            <PrivacyPolicyLink testID="consent-privacy-policy" />
          </ScrollView>
        </View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, justifyContent: "flex-end" },
  sheet: {
    flexShrink: 1,
    borderTopLeftRadius: tokens.radius.lg,
    borderTopRightRadius: tokens.radius.lg,
    overflow: "hidden",
  },
  head: { gap: tokens.space[4], paddingTop: tokens.space[4], paddingHorizontal: tokens.space[4] },
  titleRow: {
    flexDirection: "row",
    alignItems: "center",
    minHeight: tokens.size.targetMin,
    gap: tokens.space[3],
  },
  title: { flex: 1 },
  content: { gap: tokens.space[4], padding: tokens.space[4] },
  buttons: { gap: tokens.space[3] },
});
