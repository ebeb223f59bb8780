import { useState } from "react";
import { Keyboard } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import {
  type CreateAccountForm,
  countriesFor,
  createMissing,
  defaultCountry,
  MISSING_KEY,
  meterLabelKey,
} from "vyx-common/models/sign-in";
import { createAccount } from "../../../api/client";
import { useI18n } from "../../../app/locale-provider";
import { openLink } from "../../../platform/links";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { Checkbox } from "../../../ui/form/checkbox";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { LinkButton } from "../../../ui/form/link-button";
import { PasswordField } from "../../../ui/form/password-field";
import { SelectField } from "../../../ui/form/select-field";
import { Stack } from "../../../ui/form/stack";
import { TextField } from "../../../ui/form/text-field";
import { usePasskeysOffered } from "../exchange-passkey";
import { useChallengeStep } from "../use-challenge-step";
import { firstField, forChallenge } from "./for-challenge";
import { NewAccountJourney } from "./new-account-journey";
import { useIdentity, WhoSignsIn } from "./who-signs-in";

interface AccountForm extends CreateAccountForm {
  marketing: boolean;
}

const MAX_NAME = 50;
const MAX_PASSWORD = 128;

const territory = brand.territory.code;

interface PartProps {
  form: AccountForm;
  change: (change: Partial<AccountForm>) => void;
  missing: ReturnType<typeof createMissing>;
  busy: boolean;
}

function Fields({ form, change, missing, busy }: PartProps) {
  const { t } = useI18n();
  const { firstName, password, country } = form;
  const countries = countriesFor(brand.dialCodes, territory);
  return (
    <>
      <TextField
        label={t("create.firstName")}
        placeholder={t("create.firstNamePlaceholder")}
        value={firstName}
        onChangeText={(text) => change({ firstName: text })}
        error={missing.includes("firstName") ? t("create.fieldFirstName") : undefined}
        editable={!busy}
        {...firstField()}
        maxLength={MAX_NAME}
        autoComplete="given-name"
        textContentType="givenName"
        testID="create-first-name"
      />
      <PasswordField
        meter
        label={t("create.password")}
        value={password}
        onChangeText={(text) => change({ password: text })}
        error={missing.includes("password") ? t(meterLabelKey(password)) : undefined}
        editable={!busy}
        maxLength={MAX_PASSWORD}
        autoComplete="new-password"
        textContentType="newPassword"
        testID="create-password"
      />
      <SelectField
        label={t("create.country")}
        help={t("create.countryHelp")}
        placeholder={t("create.countryPick")}
        error={missing.includes("country") ? t("create.countryPick") : undefined}
        value={country}
        choices={countries.map((code) => ({ value: code, label: t(`country.${code}` as "country.AE") }))}
        onChange={(code) => change({ country: code })}
        disabled={busy}
        testID="create-country"
      />
    </>
  );
}

function Consents({ form, change, missing, busy }: PartProps) {
  const { t } = useI18n();
  const { terms, age, marketing } = form;
  const needed = missing.includes("consents");
  return (
    <Stack gap="1">
      <Checkbox
        label={t("create.terms")}
        checked={terms}
        onChange={(checked) => change({ terms: checked })}
        invalid={needed && !terms}
        disabled={busy}
        testID="consent-terms"
      >
        <LinkButton
          disabled={busy}
          label={t("create.termsLink")}
          onPress={() => openLink(brand.legal.terms)}
        />
        <LinkButton
          disabled={busy}
          label={t("create.privacyLink")}
          onPress={() => openLink(brand.legal.privacy)}
        />
      </Checkbox>
      <Checkbox
        label={t("create.age")}
        checked={age}
        onChange={(checked) => change({ age: checked })}
        invalid={needed && !age}
        disabled={busy}
        testID="consent-age"
      />
      <Checkbox
        label={t("create.marketing")}
        checked={marketing}
        onChange={(checked) => change({ marketing: checked })}
        disabled={busy}
        testID="consent-marketing"
      />
    </Stack>
  );
}

function CreateAccountStep({ challengeId }: { challengeId: string }) {
  const { t } = useI18n();
  const identity = useIdentity(challengeId);
  const passkeysOffered = usePasskeysOffered();
  const { busy, error, setError, submit } = useChallengeStep(challengeId);
  const [submitted, setSubmitted] = useState(false);
  const [form, setForm] = useState<AccountForm>(() => ({
    firstName: "",
    password: "",
    country: defaultCountry(identity?.mode ?? "email", identity?.dialCode ?? "", territory),
    terms: false,
    age: false,
    marketing: false,
  }));
  const missing = submitted ? createMissing(form) : [];
  const list = missing.map((field) => t(MISSING_KEY[field])).join(t("create.needJoin"));
  const status = list ? t("create.needIntro", { list }) : error;

  function create() {
    Keyboard.dismiss();
    setSubmitted(true);
    setError(undefined);
    if (createMissing(form).length > 0) return;
    const firstName = form.firstName.trim();
    const { password, country, marketing } = form;
    void submit(async () => {
      const { profile = null } = await createAccount(challengeId, {
        firstName,
        password,
        country,
        consents: { terms: true, marketing },
        ageConfirmed: true,
      });
      return { profile, firstName, passkey: passkeysOffered };
    });
  }
  const part: PartProps = {
    form,
    change: (change) => setForm((current) => ({ ...current, ...change })),
    missing,
    busy,
  };
  return (
    <AuthScreen status={status} journey={<NewAccountJourney step="account" />} testID="create-screen">
      <Stack gap="6">
        <Heading title={t("create.title")} body={t("create.lede")} />
        <WhoSignsIn challengeId={challengeId} initial="?" />
        {status && <Banner message={status} testID="create-error" />}
        <Fields {...part} />
        <Consents {...part} />
        <FormButton
          label={t(busy ? "create.busy" : "create.submit")}
          busy={busy}
          onPress={create}
          testID="create-submit"
        />
      </Stack>
    </AuthScreen>
  );
}

export const CreateAccount = forChallenge(CreateAccountStep);
