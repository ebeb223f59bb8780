/*
 * Shows the form that adds a profile or changes one. The draft, the problems found in it and the
 * requests live in the editor from useProfileEditor; the parts below read the draft and send
 * changes back to it. ProfileEditOf first decides what may be shown, in this order: a PIN form or
 * a refusal, a missing profile, the wait for the policy, and then the form. Leaving goes through
 * one callback, which the editor, the back control and the cancel button share.
 */
import { useRoute } from "@react-navigation/native";
import type { ReactNode } from "react";
import { Keyboard, Text, View } from "react-native";
import { brand } from "vyx-common/brand/pandovira";
import {
  canDelete,
  finalProfileName,
  PIN_LENGTH,
  pinDigits,
  stepBeforeEdit,
} from "vyx-common/models/profiles";
import type { ProfileKind } from "vyx-common/models/service";
import { useToggles } from "../../../app/config/config-provider";
import { useI18n } from "../../../app/locale-provider";
import { useSessionState } from "../../../app/session/session-provider";
import { Button } from "../../../ui/controls/button";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { Segmented } from "../../../ui/form/segmented";
import { Stack } from "../../../ui/form/stack";
import { SwitchRow } from "../../../ui/form/switch-row";
import { TextField } from "../../../ui/form/text-field";
import { ErrorState } from "../../../ui/status/error-state";
import { Skeleton } from "../../../ui/status/skeleton";
import { useTryAgain } from "../../../ui/status/use-try-again";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { typeStyle } from "../../../ui/theme/type-style";
import { ProfileAvatar } from "../profile-avatar";
import { type ProfileEditor, useProfileEditor } from "../use-profile-editor";
import { DeleteAlert } from "./delete-alert";
import { KidsRules } from "./kids-rules";
import { NameRow } from "./name-row";
import { PinForm } from "./profile-pin";
import { TileColours } from "./tile-colours";
import { useLeave } from "./use-leave";

/**
 * What the parts of the form need. The draft is passed beside the editor because its type there
 * allows null; the page renders these parts only after it has checked for that.
 */
interface PartProps {
  editor: ProfileEditor;
  draft: NonNullable<ProfileEditor["draft"]>;
}

function Caption({ text, testID }: { text: string; testID?: string }) {
  const { c } = useTheme();
  const { locale } = useI18n();
  return (
    <Text testID={testID} style={[typeStyle(locale, "caption"), { color: c.muted }]}>
      {text}
    </Text>
  );
}

/**
 * Offered for a new profile only. It calls changeKind and not change, as the kind is more than a
 * single field: the kids rules, the tile colour choice and the PIN lock switch all depend on it.
 */
function KindChoice({ editor, draft }: PartProps) {
  const { t } = useI18n();
  return (
    <Segmented<ProfileKind>
      label={t("profile.kind")}
      options={[
        { value: "adult", label: t("profile.kindAdult"), testID: "edit-kind-adult" },
        { value: "kids", label: t("profile.kindKids"), testID: "edit-kind-kids" },
      ]}
      value={draft.form.kind}
      onChange={editor.changeKind}
    />
  );
}

/**
 * The name field with a live preview of the tile. The field shows the raw text while the tile
 * shows the final name, so typing is not rewritten under the viewer's fingers.
 */
function Name({ editor, draft }: PartProps) {
  const { t } = useI18n();
  const { fallback, problems, busy, change, save } = editor;
  const { name, avatarColour } = draft.form;
  // The name as it would be used, worked out from the typed text and the fallback. The same
  // fallback is the field's placeholder, so preview and placeholder agree.
  const shown = finalProfileName(name, fallback);
  return (
    <NameRow
      tile={
        <ProfileAvatar
          size="dialog"
          name={shown}
          colour={avatarColour}
          label={t("profile.preview", { name: shown })}
        />
      }
      testID="edit-name"
      label={t("profile.name")}
      placeholder={fallback}
      value={name}
      onChangeText={(text) => change({ name: text })}
      error={problems.includes("name") ? t("profile.nameRule") : undefined}
      editable={busy === null}
      onSubmitEditing={save}
    />
  );
}

/**
 * The PIN field, shown only while the draft's lock is on. Its label and help text differ for a
 * kids profile.
 */
function Pin({ editor, draft }: PartProps) {
  const { t } = useI18n();
  const { profile, form } = draft;
  const isKids = form.kind === "kids";
  // The kids text comes first, whether or not a PIN exists. For an adult profile, help appears
  // only if one is already set; a new profile has a null profile here and gets no help.
  const help = () => {
    if (isKids) return t("profile.kidsPinHelp");
    return profile?.hasPin ? t("profile.pinKeep") : undefined;
  };
  // Reduces the input to PIN digits before storing it, so that the length test counts what is
  // stored. The keyboard closes with the last digit, because a number pad on iOS has no return key
  // to close it with.
  function take(text: string) {
    const pin = pinDigits(text);
    editor.change({ pin });
    if (pin.length === PIN_LENGTH) Keyboard.dismiss();
  }
  return (
    <TextField
      testID="edit-pin"
      label={t(isKids ? "profile.kidsPin" : "profile.pin")}
      help={help()}
      error={editor.problems.includes("pin") ? t("profile.pinRule") : undefined}
      value={form.pin}
      onChangeText={take}
      keyboardType="number-pad"
      secureTextEntry
      autoComplete="off"
      maxLength={PIN_LENGTH}
      editable={editor.busy === null}
      ltr
    />
  );
}

/**
 * Only an adult profile gets the switch; for a kids profile the field follows pinLock without one.
 * Turning the switch either way empties the PIN, so digits typed before it was turned off do not
 * come back when it is turned on again.
 */
function Lock({ editor, draft }: PartProps) {
  const { t } = useI18n();
  const { kind, pinLock } = draft.form;
  return (
    <>
      {kind === "adult" && (
        <SwitchRow
          testID="edit-pin-lock"
          label={t("profile.pinLock")}
          value={pinLock}
          onChange={(locked) => editor.change({ pinLock: locked, pin: "" })}
          disabled={editor.busy !== null}
        />
      )}
      {pinLock && <Pin editor={editor} draft={draft} />}
    </>
  );
}

/**
 * The settings between name and PIN. The presence of kids rules in the draft, and not its kind,
 * decides which variant is drawn: with rules, a caption takes the place of the colours and
 * KidsRules follows; without them, the colours are shown and a caption stands in for the rules.
 * The partial changes from KidsRules are spread over the current rules here, so untouched rules
 * survive.
 */
function Settings({ editor, draft }: PartProps) {
  const { t } = useI18n();
  const { problems, change } = editor;
  const { language, autoplayNext, kids, avatarColour } = draft.form;
  const isBusy = editor.busy !== null;
  return (
    <>
      {kids ? (
        <Caption text={t("profile.kidsAvatar")} />
      ) : (
        <TileColours
          testID="edit-colour"
          label={t("profile.avatar")}
          value={avatarColour}
          onChange={(colour) => change({ avatarColour: colour })}
          disabled={isBusy}
        />
      )}
      <Segmented
        label={t("profile.language")}
        options={brand.languages.map((code) => ({
          value: code,
          label: t(`profile.lang.${code}`),
          testID: `edit-language-${code}`,
          locale: code,
        }))}
        value={language}
        onChange={(code) => change({ language: code })}
      />
      <SwitchRow
        testID="edit-autoplay"
        label={t("profile.autoplay")}
        value={autoplayNext}
        onChange={(on) => change({ autoplayNext: on })}
        disabled={isBusy}
      />
      {kids ? (
        <KidsRules
          rules={kids}
          onChange={(rules) => change({ kids: { ...kids, ...rules } })}
          bedtimeError={problems.includes("bedtime") ? t("profile.bedtimeRule") : undefined}
          disabled={isBusy}
        />
      ) : (
        <Caption testID="edit-maturity-adult" text={t("profile.maturityAdult")} />
      )}
    </>
  );
}

/**
 * Save, cancel and delete. The delete button only opens the alert; the removal itself starts from
 * there. The alert is rendered apart from the button's condition, so it depends on an existing
 * profile and not on canDelete.
 */
function Actions({ editor, draft, onCancel }: PartProps & { onCancel: () => void }) {
  const { t } = useI18n();
  const { profiles, activeProfile } = useSessionState();
  // The value of busy tells the two requests apart: "save" puts the save button in its busy state,
  // "delete" disables it and marks the alert as busy. Either one disables cancel and delete.
  const { busy, save, remove, asksToDelete, setAsksToDelete } = editor;
  const { profile } = draft;
  return (
    <Stack gap="2">
      <FormButton
        testID="edit-save"
        label={t(busy === "save" ? "profile.saving" : "profile.save")}
        busy={busy === "save"}
        disabled={busy === "delete"}
        onPress={save}
      />
      <FormButton
        testID="edit-cancel"
        variant="ghost"
        label={t("profile.cancel")}
        disabled={busy !== null}
        onPress={onCancel}
      />
      {profile && canDelete(profiles, profile, activeProfile) && (
        <FormButton
          testID="edit-delete"
          variant="ghost"
          danger
          icon="trash"
          label={t("profile.delete")}
          disabled={busy !== null}
          onPress={() => setAsksToDelete(true)}
        />
      )}
      {profile && (
        <DeleteAlert
          visible={asksToDelete}
          name={profile.name}
          busy={busy === "delete"}
          onKeep={() => setAsksToDelete(false)}
          onDelete={remove}
        />
      )}
    </Stack>
  );
}

/**
 * Stands in for the form until there is a draft: a skeleton while the policy is awaited, and an
 * error with a retry button once loading has failed.
 */
function PolicyWait({ policy }: Pick<ProfileEditor, "policy">) {
  const { t } = useI18n();
  // Called before the early return, since React needs the same hooks in the same order on each
  // render.
  const tryAgain = useTryAgain(policy.reload);
  if (!policy.failed) return <Skeleton width="100%" height={tokens.space[24]} />;
  return (
    <View testID="edit-policy-error">
      <ErrorState message={t("profile.policyError")} />
      <Button testID="edit-policy-retry" variant="secondary" {...tryAgain} />
    </View>
  );
}

/**
 * The hooks run before any return, so the editor exists even when the viewer is sent to the PIN
 * form or refused. An undefined profileId means a new profile.
 */
function ProfileEditOf({ profileId }: { profileId?: string }) {
  const { t } = useI18n();
  const { activeProfile, profiles } = useSessionState();
  const { kidsProfiles } = useToggles();
  const leave = useLeave();
  const editor = useProfileEditor(profileId, leave);
  const { draft, missing, error, problems } = editor;
  const heading = <Heading title={t(profileId === undefined ? "profile.addTitle" : "profile.editTitle")} />;

  // Wraps each state of the screen in the same frame, so that test ID and back behaviour stay
  // alike. The status is passed only with the form itself.
  const page = (content: ReactNode, status?: string) => (
    <AuthScreen testID="profile-edit" language={false} onBack={leave} status={status}>
      {content}
    </AuthScreen>
  );
  // Null both for a new profile and for an id that is not among the session's profiles.
  const profile = profiles.find(({ id }) => id === profileId) ?? null;
  // Once the editor is done, the check is skipped. Saving or deleting can change the session's
  // profiles, and without this the form could give way to a PIN form or a refusal while the screen
  // closes.
  const step = editor.isDone ? null : stepBeforeEdit(activeProfile, profiles, profile);
  // The right PIN makes the profile active, for whom the screen begins anew.
  if (step === "pin" && profile) return <PinForm profile={profile} onCancel={leave} onOpened={() => {}} />;
  // Any step that is left ends in a refusal, including "pin" when no profile was found to ask the
  // PIN of.
  if (step) {
    return page(
      <>
        {heading}
        <Banner kind="info" testID="edit-refused" message={t("whos.refused")} />
      </>,
    );
  }
  // Tested before the draft: a missing profile that has no draft would otherwise show the waiting
  // state.
  if (missing) return page(<Banner message={t("err.NOT_FOUND")} />);
  if (!draft) {
    return page(
      <>
        {heading}
        <PolicyWait policy={editor.policy} />
      </>,
    );
  }
  // The kind choice needs both a new profile and the kidsProfiles toggle. For screen status, a
  // request error takes precedence over the general hint that fields need fixing.
  const part = { editor, draft };
  return page(
    <>
      {heading}
      {error && <Banner testID="edit-error" message={error} />}
      {!draft.profile && kidsProfiles && <KindChoice {...part} />}
      <Name {...part} />
      <Settings {...part} />
      <Lock {...part} />
      <Actions {...part} onCancel={leave} />
    </>,
    error ?? (problems.length > 0 ? t("profile.fix") : undefined),
  );
}

/** Adds a profile, or changes the one that its route names. */
export function ProfileEdit() {
  const { profileId } = (useRoute().params ?? {}) as { profileId?: string };
  // A link changes the route's profile in place. What was loaded of the last one may lie behind its PIN.
  return <ProfileEditOf key={profileId} profileId={profileId} />;
}
