import { Text } from "react-native";
import { useAuthFlow } from "vyx-common/react";
import { useI18n } from "../../../app/locale-provider";
import { endSignIn } from "../../../app/session/guest-place";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { PasskeyArt } from "../../../ui/form/passkey-art";
import { Stack } from "../../../ui/form/stack";
import { useRequest } from "../../../ui/form/use-request";
import { useTheme } from "../../../ui/theme/theme";
import { typeStyle } from "../../../ui/theme/type-style";
import { exchangePasskey } from "../exchange-passkey";
import { useStepNavigation } from "../step-navigation";
import { NewAccountJourney } from "./new-account-journey";

/** Leads on to the first profile, or home for an account that has one. */
function useGoOn() {
  const navigation = useStepNavigation();
  const { pending, setPending } = useAuthFlow();
  return () => {
    if (pending) {
      setPending({ ...pending, passkey: false });
      navigation.replace("FirstProfile");
    } else {
      endSignIn(navigation);
    }
  };
}

/** Offers a new account a passkey on this device. */
export function Passkey() {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // Whatever the reason, the account is fine without one.
  const { busy, error, run } = useRequest<"save">(() => t("passkey.failed"));
  const goOn = useGoOn();

  const save = () =>
    run("save", async () => {
      if (await exchangePasskey("register")) goOn();
    });
  return (
    <AuthScreen status={error} journey={<NewAccountJourney step="secure" />} testID="passkey-screen">
      <Stack gap="6">
        <Heading title={t("passkey.title")} />
        <PasskeyArt />
        <Text style={[typeStyle(locale, "body"), { color: c.ink }]}>{t("passkey.body")}</Text>
        {error && <Banner message={error} />}
        <FormButton
          icon="key"
          label={t(busy ? "passkey.busy" : "passkey.save")}
          busy={busy !== null}
          onPress={() => void save()}
          testID="passkey-save"
        />
        <FormButton
          variant="ghost"
          label={t("passkey.notNow")}
          disabled={busy !== null}
          onPress={goOn}
          testID="passkey-not-now"
        />
        <Text style={[typeStyle(locale, "caption"), { color: c.muted }]}>{t("passkey.footer")}</Text>
      </Stack>
    </AuthScreen>
  );
}
