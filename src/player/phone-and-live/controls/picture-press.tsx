import { useEffect, useRef } from "react";
import { StyleSheet, type View } from "react-native";
import { useT } from "../../../app/locale-provider";
import { FocusPressable } from "../../../tv/focus-pressable";
import { requestFocusUntil } from "../../../tv/focus-request";
import { usePlayerState } from "../../use-player-state";
import type { FullPlayerController } from "../full-player-controller";

/** A press on the picture shows the controls or hides them. A remote finds it only when there is nothing else. */
export function PicturePress({ player }: { player: FullPlayerController }) {
  const t = useT();
  const isAlone = !usePlayerState(player, (each) => each.showsTopBar());
  const view = useRef<View>(null);
  const hasFocus = useRef(false);
  useEffect(() => (isAlone ? requestFocusUntil(view, () => hasFocus.current) : undefined), [isAlone]);
  return (
    <FocusPressable
      ref={view}
      accessibilityRole="button"
      accessibilityLabel={t("player.title")}
      focusable={isAlone}
      onPress={player.chrome.toggle}
      onFocus={() => {
        hasFocus.current = true;
      }}
      onBlur={() => {
        hasFocus.current = false;
      }}
      testID="player-surface"
      style={StyleSheet.absoluteFill}
    />
  );
}
