/*
 * Shows the building blocks of forms on the phone: whole pages, the parts around the fields, the
 * fields themselves, and the controls for choosing. The pages and parts are fixed, with handlers
 * that do nothing. The fields and choices keep local state, so they can be typed in and switched,
 * and some of them share one value on purpose of showing it in two looks. Nothing entered leaves
 * these components.
 */
import { useState } from "react";
import { View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import { useI18n } from "../../app/locale-provider";
import { AuthScreen } from "../../ui/form/auth-screen";
import { Banner } from "../../ui/form/banner";
import { Checkbox } from "../../ui/form/checkbox";
import { Emphasis } from "../../ui/form/emphasis";
import { FormButton } from "../../ui/form/form-button";
import { Heading } from "../../ui/form/heading";
import { IdentityChip } from "../../ui/form/identity-chip";
import { JourneyStrip } from "../../ui/form/journey-strip";
import { LinkButton } from "../../ui/form/link-button";
import { MarkTile } from "../../ui/form/mark-tile";
import { PasskeyArt } from "../../ui/form/passkey-art";
import { PasswordField } from "../../ui/form/password-field";
import { PhoneField } from "../../ui/form/phone-field";
import { PinCells } from "../../ui/form/pin-cells";
import { Segmented } from "../../ui/form/segmented";
import { SelectField } from "../../ui/form/select-field";
import { Stack } from "../../ui/form/stack";
import { SwitchRow } from "../../ui/form/switch-row";
import { TextField } from "../../ui/form/text-field";
import { Row, Section } from "./phone-section";

/**
 * Stands in the translated sentence and is also the part that Emphasis is given to pick out, so
 * both uses must have the very same text.
 */
const ADDRESS = "name@example.com";
/**
 * Shared by both rows of PIN cells, which therefore differ in their state and not in their
 * measures.
 */
const PIN_CELLS = { cellSize: 56, digit: { size: 28, line: 32 }, gap: 12 };

/**
 * Each page sits in a box of fixed height, because the gallery scrolls and gives its content no
 * height of its own to fill. The two boxes set the start form without handlers against the form
 * with back and close.
 */
export function FormPages() {
  const { t } = useI18n();
  const nothing = () => {};
  return (
    <Section name="AuthScreen" wide>
      <View style={{ height: 180 }}>
        <AuthScreen start>
          <Heading title={t("signin.title")} />
        </AuthScreen>
      </View>
      <View style={{ height: 180 }}>
        <AuthScreen onBack={nothing} onClose={nothing}>
          <Heading center title={t("signin.title")} body={t("firstProfile.lede")} />
        </AuthScreen>
      </View>
    </Section>
  );
}

export function FormParts() {
  const { t } = useI18n();
  const steps = [t("signin.journeyVerify"), t("signin.journeyAccount"), t("signin.journeyProfile")];
  // The address goes in through the placeholder, so its place in the sentence follows the
  // language. Emphasis then gets the finished sentence and the address separately.
  const sentTo = t("verify.sentTo", { destination: ADDRESS });
  const nothing = () => {};
  return (
    <Section name="Form page">
      <JourneyStrip steps={steps} current={1} />
      <Heading title={t("signin.title")} body={<Emphasis text={sentTo} part={ADDRESS} />} />
      <Banner message={t("err.CODE_INVALID")} />
      <Banner kind="info" message={t("state.paused.body")} />
      <IdentityChip shown={ADDRESS} onChange={nothing} />
      <IdentityChip shown="+971 50 123 4567" onChange={nothing} />
      <FormButton label={t("signin.continue")} />
      <FormButton label={t("signin.sending")} busy />
      <Row>
        <MarkTile icon="lock" />
        <MarkTile icon="check" tone="solid" />
        <PasskeyArt />
      </Row>
    </Section>
  );
}

/**
 * Controls start with values that show them partly or wholly filled: a password, a country, a
 * phone number and two digits of a PIN. The error under the e-mail field is fixed and doesn't
 * depend on what is typed.
 */
export function Fields() {
  const { t } = useI18n();
  const [text, setText] = useState("");
  const [password, setPassword] = useState("abcdefg1");
  const [country, setCountry] = useState("AE");
  const [dialCode, setDialCode] = useState("+971");
  const [number, setNumber] = useState("50 123 4567");
  // Two digits leave the first row of cells partly filled. The invalid row is held at an empty
  // value, yet reports to the same setter, so a digit typed there turns up in the first row.
  const [pin, setPin] = useState("12");
  // Spread into the name field and the e-mail field alike, so text typed in one appears in the
  // other.
  const entry = { value: text, onChangeText: setText };
  // The values are what the state holds and the labels what is read, so the initial "AE" must
  // match an entry here.
  const countries = [
    { value: "AE", label: t("country.AE") },
    { value: "EG", label: t("country.EG") },
  ];
  return (
    <Section name="Fields">
      <TextField label={t("firstProfile.name")} placeholder={t("firstProfile.fallbackName")} {...entry} />
      <TextField
        ltr
        label={t("signin.email")}
        placeholder={t("signin.emailPlaceholder")}
        error={t("signin.badEmail")}
        testID="gallery-email"
        {...entry}
      />
      <TextField editable={false} label={t("signin.email")} ltr value={ADDRESS} />
      <PasswordField
        meter
        label={t("password.label")}
        value={password}
        onChangeText={setPassword}
        testID="gallery-password"
      />
      <SelectField
        label={t("create.country")}
        placeholder={t("create.country")}
        value={country}
        choices={countries}
        onChange={setCountry}
        testID="gallery-country"
      />
      <PhoneField
        label={t("signin.mobile")}
        help={t("signin.mobileHint")}
        dialCode={dialCode}
        dialCodes={brand.dialCodes}
        onDialCode={setDialCode}
        value={number}
        onChangeText={setNumber}
      />
      <PinCells label={t("pin.label")} value={pin} onChange={setPin} testID="gallery-pin" {...PIN_CELLS} />
      <PinCells label={t("pin.label")} value="" onChange={setPin} invalid {...PIN_CELLS} />
    </Section>
  );
}

/**
 * One boolean drives the checkboxes and switches, with the second of each kind showing its
 * opposite. At the start the first is on and the second off; ticking the second passes true, which
 * is stored as false, so the two swap. The disabled ones are held on whatever the state.
 */
export function Choices() {
  const { t } = useI18n();
  const [mode, setMode] = useState("email");
  const [on, setOn] = useState(true);
  // The third option carries its own locale and a fixed Arabic label, so Arabic text can be seen
  // beside the other labels in any language. The const assertion keeps "ar" a literal type instead
  // of widening it to string.
  const modes = [
    { value: "email", label: t("signin.modeEmail") },
    { value: "phone", label: t("signin.modePhone") },
    { value: "ar", label: "العربية", locale: "ar" as const },
  ];
  const label = t("firstProfile.colour");
  const help = t("firstProfile.lede");
  return (
    <Section name="Choices">
      <Segmented label={t("signin.with")} options={modes} value={mode} onChange={setMode} />
      <Stack gap="2">
        <Checkbox label={help} checked={on} onChange={setOn} />
        <Checkbox label={label} checked={!on} invalid onChange={(checked) => setOn(!checked)} />
        <Checkbox label={label} checked disabled onChange={setOn} />
      </Stack>
      <SwitchRow label={label} help={help} value={on} onChange={setOn} roomy />
      <SwitchRow label={label} value={!on} onChange={(value) => setOn(!value)} />
      <SwitchRow label={label} value disabled onChange={setOn} />
      <LinkButton label={t("password.forgot")} onPress={() => {}} />
      <LinkButton label={t("password.forgot")} onPress={() => {}} disabled align="center" />
    </Section>
  );
}
