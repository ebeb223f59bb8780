/*
 * Shows the notice that takes the player's place: a title, perhaps a message, and a button. During
 * a retry a spinner replaces the texts, while the button stays mounted. Playback and the loading
 * of a match both use it, each with its own texts and its own way to retry.
 */
import { StyleSheet, Text } from "react-native";
import type { TextKey } from "vyx-common/brand";
import { useI18n } from "../../app/locale-provider";
import { Button } from "../../ui/controls/button";
import { Spinner } from "../../ui/status/spinner";
import { useTryAgain } from "../../ui/status/use-try-again";
import { useTheme } from "../../ui/theme/theme";
import { typeStyle } from "../../ui/theme/type-style";

/**
 * These are keys, translated by t when drawn, so callers can keep them in constants outside a
 * component.
 */
export interface StoppedTexts {
  title: TextKey;
  message?: TextKey;
  action: TextKey;
}

interface StoppedProps extends StoppedTexts {
  /** The viewer has pressed the button, and waits. */
  isRetrying: boolean;
  onRetry: () => void;
}

/** Says that something went wrong. The button stays until it is right: a remote's focus would go to Back. */
export function Stopped({ title, message, action, isRetrying, onRetry }: StoppedProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  // During a retry the hook gets no handler, so another press has no onRetry to call and can't
  // start a second attempt beside the first.
  const tryAgain = useTryAgain(isRetrying ? undefined : onRetry, action);
  return (
    <>
      {isRetrying ? (
        <Spinner size={32} />
      ) : (
        <Text style={[typeStyle(locale, "body_lg", 500), styles.text, { color: c.onPlayer }]}>
          {t(title)}
        </Text>
      )}
      {message && !isRetrying && (
        <Text style={[typeStyle(locale, "meta"), styles.text, { color: c.muted }]}>{t(message)}</Text>
      )}
      <Button variant="secondary" size="md" {...tryAgain} />
    </>
  );
}

const styles = StyleSheet.create({ text: { textAlign: "center" } });
