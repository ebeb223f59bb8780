/*
 * Draws the television step where a viewer enters an email address or a phone number and asks for
 * a code. `TvSignIn` calls `useSignInStart` once and passes the form down; from its `paused` and
 * `available` flags it draws one of three bodies, and `Texts` words the left column from the same
 * flags. `useStartFocus` looks after two controls, the identifier and the privacy button: each
 * needs both its view ref and its focus handlers, because the hook repeats its request for focus
 * until the handlers report that it arrived.
 */
import { StyleSheet, Text, View } from "react-native";
import { safeFrame, startTargets } from "vyx-common/tv";
import { useConfigRefresh } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { useSession } from "../../../app/session/session-provider";
import { FocusRow, FocusZone } from "../../../tv/focus-zone";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { type FocusControls, useFocusControls } from "../../../tv/use-focus-controls";
import { TvBrandHeader } from "../../../ui/brand/tv-brand-header";
import { TvUnavailable } from "../../../ui/status/tv-unavailable";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { TvButton } from "../../../ui/tv/tv-button";
import { TvTextField } from "../../../ui/tv/tv-text-field";
import { useDismissSignIn } from "../use-dismiss-sign-in";
import { type SignInStart, useSignInStart } from "../use-sign-in-start";
import { SIGNIN_LAYOUT } from "./sign-in-layout";
import { useStartFocus } from "./use-start-focus";

/**
 * Indexing with `number` gives the union of the entries in `order`, so the controls are typed by
 * the targets this screen lists.
 */
type Controls = FocusControls<(typeof TV_SCREENS.TvSignIn.order)[number]>;

interface FormProps {
  form: SignInStart;
  controls: Controls;
  /**
   * Taken from the hook itself, so the props follow when its result changes.
   */
  focus: ReturnType<typeof useStartFocus>;
}

function BackHome({ controls }: { controls: Controls }) {
  const { locale, t } = useI18n();
  const dismiss = useDismissSignIn();
  // Without a way to dismiss the sign-in there is nothing to go home to, and the callers can place
  // this button without checking first.
  if (!dismiss) return null;
  return (
    <TvButton
      {...controls.control("backHome")}
      icon="home"
      label={t("tvSignin.backHome")}
      lang={locale}
      onPress={dismiss}
    />
  );
}

function Paused({ controls }: { controls: Controls }) {
  const { locale } = useI18n();
  // Retrying refreshes the config. The result is spread onto the button after `variant` and before
  // `lang`, so its props win over the former and yield to the latter.
  const tryAgain = useTryAgain(useConfigRefresh(), "signin.pausedRetry");
  return (
    <View style={styles.actions}>
      <TvButton {...controls.control("retry")} autoFocus variant="primary" {...tryAgain} lang={locale} />
      <BackHome controls={controls} />
    </View>
  );
}

function Unavailable({ controls }: { controls: Controls }) {
  return (
    <>
      <TvUnavailable cap="signIn" target={TV_SCREENS.TvSignIn.target("unavailableRetry")} />
      <View style={styles.actions}>
        <BackHome controls={controls} />
      </View>
    </>
  );
}

/**
 * Ties each mode of the form to its focus target and its text key. A mode missing here would have
 * neither, and `Form` looks up both for each mode it is given. `as const` keeps the strings as
 * literals, which the typed controls and translations can check.
 */
const MODES = {
  email: { target: "modeEmail", label: "tvSignin.modeEmail" },
  phone: { target: "modePhone", label: "tvSignin.modePhone" },
} as const;

/**
 * Holds no state: typing, choosing a mode and sending all go through `form`, and the new values
 * come back with the next render.
 */
function Form({ form, controls, focus }: FormProps) {
  const { locale, t } = useI18n();
  const { mode, modes, dialCode, request } = form;
  const isEmail = mode === "email";
  // While a code is being requested the field can't be edited, so the entry on screen remains the
  // one that was there when sending began.
  const isSending = request.busy !== null;
  // The choice of mode is drawn as a whole or left out. If `modeEmail` is among the offered
  // targets and `modes` holds email and phone, both buttons appear; if no mode's target is
  // offered, the row goes and the identifier comes first.
  const offered = startTargets(modes);
  return (
    <>
      {modes.some((each) => offered.includes(MODES[each].target)) && (
        <View style={styles.actions}>
          {modes.map((each) => (
            <TvButton
              key={each}
              {...controls.control(MODES[each].target)}
              selected={each === mode}
              label={t(MODES[each].label)}
              lang={locale}
              onPress={() => form.chooseMode(each)}
            />
          ))}
        </View>
      )}
      <TvTextField
        {...controls.control("identifier")}
        {...focus.identifier.handlers}
        focusRef={focus.identifier.view}
        label={isEmail ? t("tvSignin.email") : t("tvSignin.mobile", { dialCode })}
        placeholder={t(isEmail ? "signin.emailPlaceholder" : "signin.mobilePlaceholder")}
        value={form.entry}
        onChangeText={form.setEntry}
        error={form.fieldError}
        editable={!isSending}
        lang={locale}
        ltr
        keyboardType={isEmail ? "email-address" : "phone-pad"}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete={isEmail ? "email" : "tel"}
        textContentType={isEmail ? "username" : "telephoneNumber"}
        returnKeyType="done"
      />
      <FocusZone remember={false} destinations={[controls.handle("sendCode")]} style={styles.actions}>
        <TvButton
          {...controls.control("sendCode")}
          variant="primary"
          busy={isSending}
          label={t(isSending ? "tvSignin.sending" : "tvSignin.sendCode")}
          lang={locale}
          onPress={() => void form.send()}
        />
        <BackHome controls={controls} />
      </FocusZone>
    </>
  );
}

/**
 * The error shown here belongs to the request for a code. One about the entry itself is
 * `form.fieldError`, which `Form` puts at the field.
 */
function Texts({ form }: { form: SignInStart }) {
  const { c } = useTheme();
  const { t } = useI18n();
  const { type, size } = useTvType();
  const { paused, available, request } = form;
  // Left empty when sign-in is unavailable, since the text about entering an address would not fit
  // there. The paused text takes precedence over both cases.
  const lede = available ? t("tvSignin.lede") : undefined;
  const { h1 } = SIGNIN_LAYOUT;
  return (
    <View style={styles.texts}>
      <Text accessibilityRole="header" style={[size(h1.size, h1.line, 600), { color: c.ink }]}>
        {t(paused ? "state.paused.title" : "tvSignin.title")}
      </Text>
      <Text style={[type("tv_body"), { color: c.muted }]}>{paused ? t("signin.pausedBody") : lede}</Text>
      {request.error && (
        <Text
          accessibilityLiveRegion="polite"
          testID="tv-signin-error"
          style={[type("tv_body"), { color: c.danger }]}
        >
          {request.error}
        </Text>
      )}
    </View>
  );
}

/** The television's first step of signing in: an address or a number, and a code sent to it. */
export function TvSignIn() {
  const theme = useTheme();
  const { locale, t } = useI18n();
  // A session that isn't there yet gives `undefined`, which counts as not signed in, so the
  // privacy button is drawn in that case too.
  const signedIn = useSession()?.signedIn === true;
  // Called here and not in `Form`, so the hook's state outlives a switch to the paused or
  // unavailable body and back.
  const form = useSignInStart();
  const controls = useFocusControls(TV_SCREENS.TvSignIn);
  // `openPrivacy` notes the departure before it navigates. On return, focus goes to the privacy
  // button once, and to the identifier on later returns.
  const focus = useStartFocus();

  const { x, y } = safeFrame(theme);
  // Paused is tested first, so the bodies exclude each other: paused and unavailable together draw
  // `Paused`, unavailable alone draws `Unavailable`, and the form needs neither to hold.
  const isForm = !form.paused && form.available;
  return (
    <View
      testID="tv-signin-start"
      style={[styles.screen, { backgroundColor: theme.c.ground, paddingHorizontal: x, paddingVertical: y }]}
    >
      <TvBrandHeader wordmark={SIGNIN_LAYOUT.wordmark} />
      <View style={styles.columns}>
        <Texts form={form} />
        <View style={styles.controls}>
          {form.paused && <Paused controls={controls} />}
          {!form.paused && !form.available && <Unavailable controls={controls} />}
          {isForm && <Form form={form} controls={controls} focus={focus} />}
          {!signedIn && (
            <FocusRow style={styles.actions}>
              <TvButton
                {...focus.privacy.handlers}
                ref={focus.privacy.view}
                target={TV_SCREENS.TvSignIn.target("privacy")}
                label={t("consent.settings")}
                lang={locale}
                onPress={focus.openPrivacy}
              />
            </FocusRow>
          )}
        </View>
      </View>
    </View>
  );
}

const { sectionGap, textGap, columnGap, buttonGap } = SIGNIN_LAYOUT;

/**
 * Both columns have `flex: 1` and share what the gap leaves: at a width of 1000 and a `columnGap`
 * of 100, each gets 450. The screen's own gap is `sectionGap` here, so the rows need no extra
 * margin.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, gap: sectionGap },
  columns: { flexDirection: "row", gap: columnGap },
  texts: { flex: 1, gap: textGap },
  controls: { flex: 1, gap: sectionGap },
  actions: { flexDirection: "row", gap: buttonGap },
});
