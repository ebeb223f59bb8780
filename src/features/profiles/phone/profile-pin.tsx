/*
 * Asks for a profile's PIN and opens the profile when it is right. PinForm holds the digits and
 * runs the check as a request; a failure empties the cells and shows an error, a success calls
 * onOpened. ProfilePin is the screen around it: it finds the profile that the route names and ends
 * the sign-in flow once it is open. The form is exported on its own, so another screen can show it
 * in place and decide what follows.
 */
import { useRoute } from "@react-navigation/native";
import { useState } from "react";
import { Keyboard, StyleSheet, Text, View } from "react-native";
import { pinComplete } from "vyx-common/models/profiles";
import type { Profile } from "vyx-common/models/service";
import { useI18n } from "../../../app/locale-provider";
import { endSignIn } from "../../../app/session/guest-place";
import { useSessionState } from "../../../app/session/session-provider";
import { useGateNavigation } from "../../../app/session/sign-in-gates";
import { AuthScreen } from "../../../ui/form/auth-screen";
import { Banner } from "../../../ui/form/banner";
import { FormButton } from "../../../ui/form/form-button";
import { Heading } from "../../../ui/form/heading";
import { PinCells } from "../../../ui/form/pin-cells";
import { Stack } from "../../../ui/form/stack";
import { useRequest } from "../../../ui/form/use-request";
import { useTheme } from "../../../ui/theme/theme";
import { typeStyle } from "../../../ui/theme/type-style";
import { ProfileAvatar } from "../profile-avatar";
import { PROFILE_UI } from "../profile-ui";
import { pinErrorText } from "../use-pick-profile";
import { usePinCheck } from "../use-pin-check";
import { useLeave } from "./use-leave";

/**
 * Text keys by purpose. The keys must match the kinds that usePinCheck returns, since the form
 * looks its texts up by purpose.kind.
 */
const TEXTS = {
  unlock: { title: "pin.title", body: "pin.body", submit: "pin.unlock", cancel: "pin.cancel" },
  exit: { title: "pin.exitTitle", body: "pin.exitBody", submit: "pin.leave", cancel: "pin.stay" },
} as const;

interface PinFormProps {
  profile: Profile;
  onCancel: () => void;
  /** The PIN was right, and the profile is active. */
  onOpened: () => void;
}

/**
 * Submitting takes the same path from the cells and from the button. While the check runs, the
 * cells and the cancel button are disabled.
 */
export function PinForm({ profile, onCancel, onOpened }: PinFormProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // The purpose carries its own profile, and the name and colour below come from that one and not
  // from the prop, so that the tile fits the texts.
  const { purpose, check } = usePinCheck(profile);
  const { busy, error, run, setError } = useRequest<"check">(pinErrorText);
  const [pin, setPin] = useState("");
  const texts = TEXTS[purpose.kind];
  const { cell, digit, gap } = PROFILE_UI.pin;
  const { name, avatarColour } = purpose.profile;
  const isBusy = busy !== null;

  // Calls onOpened only after the check has resolved. It stands outside the try, so an error
  // thrown there would not empty the cells.
  async function open() {
    try {
      await check(pin);
    } catch (failure) {
      // A rejected PIN is cleared so that the next attempt starts with empty cells.
      setPin("");
      // Thrown on so that onOpened is not reached and the request sees the failure, for which
      // pinErrorText supplies the message.
      throw failure;
    }
    onOpened();
  }

  // An incomplete PIN sets an error and sends nothing. Only a complete one closes the keyboard and
  // starts the request.
  function submit() {
    if (!pinComplete(pin)) return setError(t("pin.incomplete"));
    Keyboard.dismiss();
    void run("check", open);
  }

  return (
    <AuthScreen testID="profile-pin" language={false} onBack={onCancel} status={error}>
      <View style={styles.avatar}>
        <ProfileAvatar size="dialog" name={name} colour={avatarColour} />
      </View>
      <Heading center title={t(texts.title, { name })} body={t(texts.body)} />
      {error && <Banner testID="pin-error" message={error} />}
      <Stack>
        <Text style={[typeStyle(locale, "label"), styles.centred, { color: c.ink }]}>{t("pin.label")}</Text>
        <PinCells
          testID="pin-input"
          label={t("pin.label")}
          value={pin}
          onChange={(digits) => {
            // Typing also removes the last error, so the cells stop being marked invalid as soon
            // as the viewer tries again.
            setPin(digits);
            setError(undefined);
          }}
          cellSize={cell}
          digit={digit}
          gap={gap}
          invalid={error !== undefined}
          disabled={isBusy}
          autoFocus
          onSubmit={submit}
        />
        <Text style={[typeStyle(locale, "caption"), styles.centred, { color: c.muted }]}>
          {t("pin.forgot")}
        </Text>
      </Stack>
      <Stack gap="2">
        <FormButton
          testID="pin-unlock"
          label={t(isBusy ? "pin.checking" : texts.submit)}
          busy={isBusy}
          onPress={submit}
        />
        <FormButton
          testID="pin-cancel"
          variant="ghost"
          label={t(texts.cancel)}
          disabled={isBusy}
          onPress={onCancel}
        />
      </Stack>
    </AuthScreen>
  );
}

/** Asks for the PIN that opens a profile, or that leaves a kids profile for it. */
export function ProfilePin() {
  const { t } = useI18n();
  const { profileId } = (useRoute().params ?? {}) as { profileId?: string };
  const { profiles } = useSessionState();
  const navigation = useGateNavigation();
  const leave = useLeave();
  // Undefined when the route names no profile or one the session does not have. The screen then
  // shows a not-found message with a way back.
  const profile = profiles.find(({ id }) => id === profileId);
  if (!profile) {
    return (
      <AuthScreen testID="profile-pin" language={false} onBack={leave}>
        <Banner message={t("err.NOT_FOUND")} />
      </AuthScreen>
    );
  }
  // The key gives each profile a form of its own: if the route's profile changes in place, digits
  // and errors from the previous one are dropped.
  return (
    <PinForm key={profileId} profile={profile} onCancel={leave} onOpened={() => endSignIn(navigation)} />
  );
}

const styles = StyleSheet.create({
  avatar: { alignItems: "center" },
  centred: { textAlign: "center" },
});
