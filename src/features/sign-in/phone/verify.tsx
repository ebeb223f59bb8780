import { useRoute } from "@react-navigation/native";
import { ltrIsolate } from "vyx-common/i18n";
import { mmss } from "vyx-common/models/sign-in";
import { useI18n } from "../../../app/locale-provider";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { Emphasis } from "../../../ui/form/emphasis";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { LinkButton } from "../../../ui/form/link-button";
import { Stack } from "../../../ui/form/stack";
import { useStepNavigation } from "../step-navigation";
import { modeOf, type VerifyParams } from "../verify-params";
import { StepTimedOut } from "./auth-error";
import { CodeBoxes } from "./code-boxes";
import { useVerify, type Verifying } from "./use-verify";

function ResendLink({ verifying }: { verifying: Verifying }) {
  const { t } = useI18n();
  const { wait, busy, resend } = verifying;
  return wait > 0 ? (
    <LinkButton
      disabled
      label={t("verify.resendIn", { time: mmss(wait) })}
      onPress={() => {}}
      testID="verify-countdown"
    />
  ) : (
    <LinkButton
      disabled={busy !== null}
      label={t("verify.resend")}
      onPress={() => void resend()}
      testID="verify-resend"
    />
  );
}

function CodeForm({ params }: { params: VerifyParams }) {
  const { channel, returnTo } = params;
  const navigation = useStepNavigation();
  const { t } = useI18n();
  const verifying = useVerify(params);
  const { error, busy, isLocked, status } = verifying;
  const isEmail = channel === "email";
  const destination = ltrIsolate(params.maskedDestination);
  return (
    <AuthScreen status={status} testID="verify-screen">
      <Stack gap="6">
        <Heading
          title={t(isEmail ? "verify.titleEmail" : "verify.titlePhone")}
          body={<Emphasis text={t("verify.sentTo", { destination })} part={destination} />}
        />
        {error && <Banner message={error} testID="verify-error" />}
        <CodeBoxes verifying={verifying} />
        <FormButton
          label={t(busy === "verify" ? "verify.verifying" : "verify.submit")}
          disabled={busy !== null || isLocked}
          onPress={verifying.submit}
          testID="verify-submit"
        />
        <Stack gap="1">
          <ResendLink verifying={verifying} />
          <LinkButton
            disabled={busy !== null}
            label={t(isEmail ? "verify.differentEmail" : "verify.differentNumber")}
            onPress={() => navigation.popTo("SignIn", { returnTo, mode: modeOf(channel) })}
            testID="verify-different"
          />
        </Stack>
      </Stack>
    </AuthScreen>
  );
}

/** The phone's second step of signing in: the code that was sent. */
export function Verify() {
  const params = useRoute().params as VerifyParams | undefined;
  return params?.challengeId ? <CodeForm params={params} /> : <StepTimedOut />;
}
