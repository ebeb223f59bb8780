import { useState } from "react";
import { Keyboard } from "react-native";
import { ltrIsolate } from "vyx-common/i18n";
import { resetProblem } from "vyx-common/models/sign-in";
import { resetPassword } from "../../../api/client";
import { useI18n } from "../../../app/locale-provider";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { Checkbox } from "../../../ui/form/checkbox";
import { Emphasis } from "../../../ui/form/emphasis";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { PasswordField } from "../../../ui/form/password-field";
import { Stack } from "../../../ui/form/stack";
import { useChallengeStep } from "../use-challenge-step";
import { firstField, forChallenge } from "./for-challenge";
import { useIdentity } from "./who-signs-in";

function Title({ challengeId }: { challengeId: string }) {
  const { t } = useI18n();
  const identity = useIdentity(challengeId);
  const destination = identity && ltrIsolate(identity.shown);
  const body = destination && <Emphasis text={t("reset.lede", { destination })} part={destination} />;
  return <Heading title={t("reset.title")} body={body} />;
}

function ResetPasswordStep({ challengeId }: { challengeId: string }) {
  const { t } = useI18n();
  const { busy, error, submit } = useChallengeStep(challengeId);
  const [password, setPassword] = useState("");
  const [confirmation, setConfirmation] = useState("");
  const [signsOutOthers, setSignsOutOthers] = useState(false);
  const [submitted, setSubmitted] = useState(false);
  const problem = submitted ? resetProblem(password, confirmation) : null;

  function update() {
    Keyboard.dismiss();
    setSubmitted(true);
    if (resetProblem(password, confirmation)) return;
    void submit(async () => {
      await resetPassword(challengeId, password, signsOutOthers);
      return null;
    });
  }
  const entry = { editable: !busy, autoComplete: "new-password", textContentType: "newPassword" } as const;
  return (
    <AuthScreen status={error} testID="reset-screen">
      <Stack gap="6">
        <Title challengeId={challengeId} />
        {error && <Banner message={error} testID="reset-error" />}
        <PasswordField
          {...entry}
          {...firstField()}
          meter
          label={t("reset.new")}
          value={password}
          onChangeText={setPassword}
          error={problem === "weak" ? t("reset.weak") : undefined}
          testID="reset-password"
        />
        <PasswordField
          {...entry}
          label={t("reset.confirm")}
          value={confirmation}
          onChangeText={setConfirmation}
          error={problem === "mismatch" ? t("reset.mismatch") : undefined}
          testID="reset-confirm"
        />
        <Checkbox
          label={t("reset.signOutOthers")}
          checked={signsOutOthers}
          onChange={setSignsOutOthers}
          disabled={busy}
          testID="reset-sign-out-others"
        />
        <FormButton
          label={t(busy ? "reset.busy" : "reset.submit")}
          busy={busy}
          onPress={update}
          testID="reset-submit"
        />
      </Stack>
    </AuthScreen>
  );
}

export const ResetPassword = forChallenge(ResetPasswordStep);
