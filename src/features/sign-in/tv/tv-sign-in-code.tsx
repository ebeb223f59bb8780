/*
 * Draws the television step where a viewer types the code that was sent, and turns the state from
 * `useCodeEntry` into text, controls and focus. `TvSignInCode` looks at the route params first, so
 * `CodeStep` and its hooks run only when there is a challenge to check. `CodeStep` calls
 * `useCodeEntry` once and hands the result down as `step`, which the field and the buttons read
 * and call back into. The phase decides the rest: `codeTargets` says which controls are drawn, and
 * `focusFor` which of them is given focus.
 */
import { useRoute } from "@react-navigation/native";
import { type ReactNode, type Ref, useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, Text, View } from "react-native";
import { mmss } from "vyx-common/models/sign-in";
import { codeTargets, focusFor, phaseMessageKey, safeFrame, secondsUntil } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { requestFocus } from "../../../tv/focus-request";
import { FocusZone } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { type FocusControls, useFocusControls } from "../../../tv/use-focus-controls";
import { TvUnavailable } from "../../../ui/status/tv-unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvTextField } from "../../../ui/tv/tv-text-field";
import { startAgain, useStepNavigation } from "../step-navigation";
import type { VerifyParams } from "../verify-params";
import { codeFieldWidth, SIGNIN_LAYOUT } from "./sign-in-layout";
import { type CodeEntryStep, useCodeEntry } from "./use-code-entry";

/**
 * The screen's entry in `TV_SCREENS`, with its focus targets; not the component of the same name
 * that draws the first step.
 */
const { TvSignIn } = TV_SCREENS;

/** Leaves room for separators in a pasted code. */
const LONGEST_ENTRY = 12;

function Page({ title, testID, children }: { title: string; testID: string; children: ReactNode }) {
  const theme = useTheme();
  const { size } = useTvType();
  const { x, y } = safeFrame(theme);
  const { h1 } = SIGNIN_LAYOUT;
  return (
    <View
      testID={testID}
      style={[styles.screen, { backgroundColor: theme.c.ground, paddingHorizontal: x, paddingVertical: y }]}
    >
      <Text accessibilityRole="header" style={[size(h1.size, h1.line, 600), { color: theme.c.ink }]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/**
 * On Android a polite live region is read out when its text changes, without cutting off speech,
 * so a viewer hears a new status while focus stays on a button.
 */
function Line({ text, color, testID }: { text: string; color: string; testID: string }) {
  const { type } = useTvType();
  return (
    <Text accessibilityLiveRegion="polite" testID={testID} style={[type("tv_body"), { color }]}>
      {text}
    </Text>
  );
}

/** Without a code on its way there is nothing to type; another sign-in helps. */
function NoCode() {
  const navigation = useStepNavigation();
  const { c } = useTheme();
  const { locale, t } = useI18n();
  return (
    <Page title={t("authError.title")} testID="tv-signin-code-missing">
      <Line text={t("err.WRONG_STEP")} color={c.warning} testID="tv-signin-error" />
      <View style={styles.actions}>
        <TvButton
          target={TvSignIn.target("changeIdentifier")}
          autoFocus
          variant="primary"
          label={t("authError.back")}
          lang={locale}
          onPress={() => startAgain(navigation)}
        />
      </View>
    </Page>
  );
}

/**
 * Both props come from the one `CodeStep`. A child that called `useCodeEntry` itself would get its
 * own digits and challenge, apart from those on screen.
 */
interface StepProps {
  step: CodeEntryStep;
  controls: FocusControls<(typeof TvSignIn.order)[number]>;
}

/**
 * `focusRef` is the ref that `CodeStep` uses to bring focus back after a refused code. The field
 * can be edited in the entry phase alone, so the digits on screen stay put while they are being
 * checked.
 */
function CodeField({ step, controls, focusRef }: StepProps & { focusRef: Ref<View> }) {
  const theme = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();
  const { phase, now, expiresAt } = step;
  // `now` moves with the ticks of `useCodeEntry`, so this count falls without a timer here.
  const time = mmss(secondsUntil(now, expiresAt));
  return (
    <View style={styles.group}>
      <TvTextField
        {...controls.control("code")}
        focusRef={focusRef}
        autoFocus
        code
        width={codeFieldWidth(theme)}
        label={t("tvSignin.codeLabel")}
        lang={locale}
        value={step.code}
        onChangeText={step.type}
        error={step.fieldError}
        editable={phase === "entry"}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        returnKeyType="done"
        maxLength={LONGEST_ENTRY}
      />
      <Text style={[type("tv_label"), { color: theme.c.muted }]}>{t("tvSignin.expiresIn", { time })}</Text>
    </View>
  );
}

function NewCodeButton({ step, controls }: StepProps) {
  const { locale, t } = useI18n();
  const { phase, now, resendAt, mayAskNewCode, isSending } = step;
  // After a code is spent, the phase can make this the next thing to do; the button then takes
  // focus and the primary look together.
  const isNext = focusFor(phase) === "newCode";

  // The order matters: a running request hides the other labels, and the countdown appears just in
  // the entry phase while asking is still barred. In another phase the plain label is used even if
  // the button is disabled.
  function label() {
    if (isSending) return t("tvSignin.sending");
    if (mayAskNewCode || phase !== "entry") return t("tvSignin.newCode");
    return t("tvSignin.newCodeIn", { time: mmss(secondsUntil(now, resendAt)) });
  }
  return (
    <TvButton
      {...controls.control("newCode")}
      autoFocus={isNext}
      variant={isNext ? "primary" : "secondary"}
      label={label()}
      lang={locale}
      shrink
      disabled={!mayAskNewCode}
      busy={isSending}
      onPress={() => void step.askNewCode()}
    />
  );
}

function Actions({ step, controls, channel }: StepProps & Pick<VerifyParams, "channel">) {
  // The last button goes back when there is a screen to go back to, and starts the sign-in again
  // otherwise, so it works on a stack that holds this step alone.
  const navigation = useStepNavigation();
  const { locale, t } = useI18n();
  // Verify is busy in each phase but entry, which matches `step.submit`: it does nothing outside
  // that phase.
  const { phase } = step;
  const targets = codeTargets(phase);
  // While the code can be typed, the row names verify as its destination; in other phases verify
  // may not be drawn, so no destination is given.
  const isTyping = targets.includes("code");
  return (
    <FocusZone
      remember={false}
      destinations={isTyping ? [controls.handle("verify")] : undefined}
      style={styles.actions}
    >
      {targets.includes("verify") && (
        <TvButton
          {...controls.control("verify")}
          variant="primary"
          label={t(phase === "verifying" ? "tvSignin.verifying" : "tvSignin.verify")}
          lang={locale}
          shrink
          busy={phase !== "entry"}
          onPress={step.submit}
        />
      )}
      {targets.includes("newCode") && <NewCodeButton step={step} controls={controls} />}
      {targets.includes("changeIdentifier") && (
        <TvButton
          {...controls.control("changeIdentifier")}
          autoFocus={focusFor(phase) === "changeIdentifier"}
          label={t(channel === "email" ? "tvSignin.changeEmail" : "tvSignin.changeNumber")}
          lang={locale}
          shrink
          onPress={() => (navigation.canGoBack() ? navigation.goBack() : startAgain(navigation))}
        />
      )}
    </FocusZone>
  );
}

function CodeStep({ params }: { params: VerifyParams }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const controls = useFocusControls(TvSignIn);
  // The code field is focused through this ref, while the buttons are reached through
  // `controls.handle`; `giveFocus` has to tell the two apart.
  const field = useRef<View>(null);
  // Submitting a refused code unchanged puts the viewer back in the field instead of spending
  // another try.
  const step = useCodeEntry(params, () => requestFocus(field));
  const { available, challengeId, phase, destination, minutes, status, fieldError } = step;

  const target = focusFor(phase);
  // As an effect event it reads the current target and controls without being a dependency. The
  // effect below therefore runs when the target or the challenge changes, and the render on each
  // clock tick doesn't pull focus away from where the viewer moved it.
  const giveFocus = useEffectEvent(() => {
    if (target) requestFocus(target === "code" ? field : controls.handle(target));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each code begins with an empty field.
  useEffect(() => giveFocus(), [target, challengeId]);

  // This return has to stay below the hooks, which must run in the same order on each render. The
  // step stays mounted too, so the challenge and the typed digits are still there when sign-in is
  // available again.
  if (!available) {
    return (
      <Page title={t("tvSignin.codeTitle")} testID="tv-signin-code-unavailable">
        <TvUnavailable cap="signIn" target={TvSignIn.target("unavailableRetry")} />
      </Page>
    );
  }
  // In a phase such as expired, the status can carry the same words as this instruction; the
  // comparison below keeps them from being shown twice.
  const instruction = t(phaseMessageKey(phase), { destination, minutes });
  const isOver = phase === "expired" || phase === "locked";
  // With the field gone, its error would go too, so it is then drawn as a line of its own. A new
  // code that couldn't be sent is one such error.
  const isTyping = codeTargets(phase).includes("code");
  return (
    <Page title={t("tvSignin.codeTitle")} testID="tv-signin-code">
      <Line text={instruction} color={isOver ? c.warning : c.muted} testID="tv-signin-instruction" />
      {status && status !== instruction && <Line text={status} color={c.ink} testID="tv-signin-status" />}
      {isTyping && <CodeField step={step} controls={controls} focusRef={field} />}
      {!isTyping && fieldError && <Line text={fieldError} color={c.danger} testID="tv-signin-error" />}
      <Actions step={step} controls={controls} channel={params.channel} />
    </Page>
  );
}

/** The television's second step of signing in: the code that was sent. */
export function TvSignInCode() {
  // The cast checks nothing at run time, which is why both missing params and a missing
  // `challengeId` lead to `NoCode`.
  const params = useRoute().params as VerifyParams | undefined;
  return params?.challengeId ? <CodeStep params={params} /> : <NoCode />;
}

const { sectionGap, textGap, buttonGap } = SIGNIN_LAYOUT;

/**
 * The screen's `gap` already puts `textGap` between children, so the margins add just the
 * difference. With a `textGap` of 16 and a `sectionGap` of 40, the margin is 24 and the whole
 * distance 40.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, gap: textGap },
  group: { marginTop: sectionGap - textGap, gap: textGap },
  actions: { flexDirection: "row", marginTop: sectionGap - textGap, gap: buttonGap },
});
