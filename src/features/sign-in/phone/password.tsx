import { useState } from "react";
import { Keyboard } from "react-native";
import { signInWithPassword } from "../../../api/client";
import { useI18n } from "../../../app/locale-provider";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { LinkButton } from "../../../ui/form/link-button";
import { PasswordField } from "../../../ui/form/password-field";
import { Stack } from "../../../ui/form/stack";
import { useStepNavigation } from "../step-navigation";
import { useChallengeStep } from "../use-challenge-step";
import { firstField, forChallenge } from "./for-challenge";
import { WhoSignsIn } from "./who-signs-in";

function PasswordStep({ challengeId }: { challengeId: string }) {
  const navigation = useStepNavigation();
  const { t } = useI18n();
  const { busy, error, setError, submit } = useChallengeStep(challengeId);
  const [password, setPassword] = useState("");
  const [fieldError, setFieldError] = useState<string>();

  function signIn() {
    Keyboard.dismiss();
    if (!password) {
      setFieldError(t("password.empty"));
      return;
    }
    const request = async () => {
      await signInWithPassword(challengeId, password);
      return null;
    };
    void submit(request, () => setPassword(""));
  }
  return (
    <AuthScreen status={fieldError ?? error} testID="password-screen">
      <Stack gap="6">
        <Heading title={t("password.title")} body={t("password.lede")} />
        <WhoSignsIn challengeId={challengeId} />
        {error && <Banner message={error} testID="password-error" />}
        <PasswordField
          label={t("password.label")}
          value={password}
          onChangeText={(text) => {
            setPassword(text);
            setFieldError(undefined);
            setError(undefined);
          }}
          error={fieldError}
          editable={!busy}
          {...firstField()}
          autoComplete="current-password"
          textContentType="password"
          returnKeyType="go"
          onSubmitEditing={signIn}
          testID="password-input"
        />
        <FormButton
          label={t(busy ? "password.busy" : "password.submit")}
          busy={busy}
          onPress={signIn}
          testID="password-submit"
        />
        <LinkButton
          disabled={busy}
          label={t("password.forgot")}
          onPress={() => navigation.navigate("ResetPassword", { challengeId })}
          testID="password-forgot"
        />
      </Stack>
    </AuthScreen>
  );
}

export const Password = forChallenge(PasswordStep);
