import { useI18n } from "../../../app/locale-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { InitialTile } from "../../../ui/controls/initial-tile";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { FORM } from "../../../ui/form/form-metrics";
import { Heading } from "../../../ui/form/heading";
import { NewAccountJourney } from "../../sign-in";
import { useFirstProfile } from "../use-first-profile";
import { NameRow } from "./name-row";
import { TileColours } from "./tile-colours";

export function FirstProfile() {
  const { t } = useI18n();
  const profile = useFirstProfile(useGateNavigation());
  const { name, setName, colour, setColour, fallback, finalName, nameError, error, busy, save } = profile;
  return (
    <AuthScreen
      testID="first-profile"
      journey={<NewAccountJourney step="profile" />}
      status={error ?? nameError}
    >
      <Heading title={t("firstProfile.title")} body={t("firstProfile.lede")} />
      {error && <Banner testID="profile-error" message={error} />}
      <NameRow
        tile={
          <InitialTile
            size={FORM.preview}
            initialSize={FORM.previewInitial}
            name={finalName}
            colour={colour}
            label={t("firstProfile.preview", { name: finalName })}
          />
        }
        testID="profile-name"
        label={t("firstProfile.name")}
        placeholder={fallback}
        value={name}
        onChangeText={setName}
        error={nameError}
        editable={!busy}
        onSubmitEditing={save}
      />
      <TileColours
        label={t("firstProfile.colour")}
        value={colour}
        onChange={setColour}
        disabled={busy}
        testID="profile-colour"
      />
      <FormButton
        testID="profile-save"
        label={t(busy ? "firstProfile.busy" : "firstProfile.save")}
        busy={busy}
        onPress={save}
      />
    </AuthScreen>
  );
}
