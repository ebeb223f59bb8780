import { useRoute } from "@react-navigation/native";
import { ApiError, errorText } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { Heading } from "../../../ui/form/heading";
import { LinkButton } from "../../../ui/form/link-button";
import { MarkTile } from "../../../ui/form/mark-tile";
import { Stack } from "../../../ui/form/stack";
import { startAgain, useStepNavigation } from "../step-navigation";

interface AuthErrorViewProps {
  /** The service's, if it gave one. */
  code?: string;
  onBack: () => void;
}

/** The end of a step that can't go on. */
export function AuthErrorView({ code, onBack }: AuthErrorViewProps) {
  const { t } = useI18n();
  const message = code ? errorText(t, new ApiError(0, code)) : t("authError.body");
  return (
    <AuthScreen onBack={onBack} status={message} testID="auth-error">
      <Stack gap="6">
        <Heading title={t("authError.title")} />
        <Banner message={message} />
        <MarkTile icon="warning" />
        <LinkButton label={t("authError.back")} onPress={onBack} testID="auth-error-back" />
      </Stack>
    </AuthScreen>
  );
}

export function AuthError() {
  const navigation = useStepNavigation();
  const { code } = (useRoute().params ?? {}) as { code?: string };
  return <AuthErrorView code={code} onBack={() => startAgain(navigation)} />;
}

/** Shown by a step that was opened without its challenge. */
export function StepTimedOut() {
  const navigation = useStepNavigation();
  return <AuthErrorView code="WRONG_STEP" onBack={() => startAgain(navigation)} />;
}
