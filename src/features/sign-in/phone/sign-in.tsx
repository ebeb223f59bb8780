import { Keyboard, StyleSheet, Text, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useConfigRefresh } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { useAvailability } from "../../../app/online-reporting";
import { useSession } from "../../../app/session/session-provider";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { LinkButton } from "../../../ui/form/link-button";
import { MarkTile } from "../../../ui/form/mark-tile";
import { PhoneField } from "../../../ui/form/phone-field";
import { Segmented } from "../../../ui/form/segmented";
import { Stack } from "../../../ui/form/stack";
import { TextField } from "../../../ui/form/text-field";
import { Unavailable } from "../../../ui/status/unavailable";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { exchangePasskey, usePasskeysOffered } from "../exchange-passkey";
import { useStepNavigation } from "../step-navigation";
import { useDismissSignIn } from "../use-dismiss-sign-in";
import { useOpenSession } from "../use-open-session";
import { type SignInStart, useSignInStart } from "../use-sign-in-start";

function PrivacyLink() {
  const navigation = useStepNavigation();
  const { t } = useI18n();
  if (useSession()?.signedIn === true) return null;
  return (
    <LinkButton
      align="center"
      label={t("consent.settings")}
      onPress={() => navigation.navigate("Privacy")}
      testID="signin-privacy"
    />
  );
}

function Paused() {
  const { t } = useI18n();
  const refresh = useConfigRefresh();
  return (
    <Stack gap="6">
      <Heading title={t("state.paused.title")} body={t("signin.pausedBody")} />
      <Banner message={t("err.SIGN_IN_PAUSED")} />
      <MarkTile icon="warning" />
      <FormButton label={t("signin.pausedRetry")} onPress={refresh} testID="signin-paused-retry" />
      <PrivacyLink />
    </Stack>
  );
}

function Or() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const line = <View style={[styles.line, { backgroundColor: c.line }]} />;
  return (
    <View style={styles.or}>
      {line}
      <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("signin.or")}</Text>
      {line}
    </View>
  );
}

function PasskeyButton({ request }: Pick<SignInStart, "request">) {
  const { t } = useI18n();
  const { beforeAction } = useAvailability("signIn");
  const session = useOpenSession();

  async function signIn() {
    request.setError(undefined);
    if (beforeAction().state !== "available") return;
    await request.run("passkey", async () => {
      const challengeId = await exchangePasskey("sign-in");
      if (challengeId) await session.open(challengeId);
    });
  }
  return (
    <FormButton
      variant="ghost"
      icon="key"
      label={t(request.busy === "passkey" ? "signin.passkeyWaiting" : "signin.passkey")}
      disabled={request.busy !== null}
      onPress={() => void signIn()}
      testID="signin-passkey"
    />
  );
}

function IdentifierField({ form, onSubmit }: { form: SignInStart; onSubmit: () => void }) {
  const { t } = useI18n();
  const field = {
    value: form.entry,
    onChangeText: form.setEntry,
    error: form.fieldError,
    editable: form.request.busy === null,
    returnKeyType: "go",
    onSubmitEditing: onSubmit,
    testID: "signin-identifier",
  } as const;
  if (form.mode === "phone") {
    return (
      <PhoneField
        {...field}
        label={t("signin.mobile")}
        placeholder={t("signin.mobilePlaceholder")}
        help={t("signin.mobileHint")}
        dialCode={form.dialCode}
        dialCodes={brand.dialCodes}
        onDialCode={form.setDialCode}
      />
    );
  }
  return (
    <TextField
      {...field}
      ltr
      label={t("signin.email")}
      placeholder={t("signin.emailPlaceholder")}
      keyboardType="email-address"
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="email"
      textContentType="username"
    />
  );
}

function Form({ form }: { form: SignInStart }) {
  const { t } = useI18n();
  const passkeysOffered = usePasskeysOffered();
  const { modes, mode, request } = form;
  const send = () => {
    Keyboard.dismiss();
    void form.send();
  };
  const options = {
    email: { value: "email", label: t("signin.modeEmail"), testID: "signin-mode-email" },
    phone: { value: "phone", label: t("signin.modePhone"), testID: "signin-mode-phone" },
  } as const;
  return (
    <Stack gap="6">
      <Heading title={t("signin.title")} />
      {request.error && <Banner message={request.error} testID="signin-error" />}
      {modes.length > 1 && (
        <Segmented
          label={t("signin.with")}
          options={modes.map((each) => options[each])}
          value={mode}
          onChange={form.chooseMode}
        />
      )}
      <IdentifierField form={form} onSubmit={send} />
      <FormButton
        label={t(request.busy === "code" ? "signin.sending" : "signin.continue")}
        disabled={request.busy !== null}
        onPress={send}
        testID="signin-continue"
      />
      {passkeysOffered && (
        <>
          <Or />
          <PasskeyButton request={request} />
        </>
      )}
      <PrivacyLink />
    </Stack>
  );
}

/** The phone's first step of signing in. */
export function SignIn() {
  const form = useSignInStart();
  const dismiss = useDismissSignIn();
  const frame = { start: true, onClose: dismiss };
  if (form.paused) {
    return (
      <AuthScreen {...frame} testID="signin-paused">
        <Paused />
      </AuthScreen>
    );
  }
  if (!form.available) {
    return (
      <AuthScreen {...frame} testID="signin-unavailable">
        <Unavailable cap="signIn" inline />
        <PrivacyLink />
      </AuthScreen>
    );
  }
  return (
    <AuthScreen {...frame} status={form.fieldError ?? form.request.error} testID="signin-start">
      <Form form={form} />
    </AuthScreen>
  );
}

const styles = StyleSheet.create({
  or: { flexDirection: "row", alignItems: "center", gap: tokens.space[3] },
  line: { flex: 1, height: StyleSheet.hairlineWidth },
});
