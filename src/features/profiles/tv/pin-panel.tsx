import { usePreventRemove } from "@react-navigation/native";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { PAD_INITIAL_INDEX, PAD_KEYS, padColumn, padEdgeColumn, takesKeys } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { focusLinks } from "../../../tv/focus-links";
import { useFocusNodes } from "../../../tv/focus-nodes";
import { claimFocus } from "../../../tv/focus-request";
import { FocusZone } from "../../../tv/focus-zone";
import { nodeTarget } from "../../../tv/node-target";
import { isRtl, layoutDirection } from "../../../tv/reading-direction";
import { TV_SCREENS } from "../../../tv/screens";
import { useRemoteAction, useRemoteDigit } from "../../../tv/use-remote-action";
import { boxShadow } from "../../../ui/theme/box-shadow";
import { LEFT_TO_RIGHT } from "../../../ui/theme/left-to-right";
import { withLetterRoom } from "../../../ui/theme/letter-room";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { fontFor } from "../../../ui/theme/type-style";
import { TvButton } from "../../../ui/tv/tv-button";
import { PadButton } from "./pad-button";
import { PinDots } from "./pin-dots";
import type { PinPanelLayout } from "./pin-panel-layout";
import { usePinPad } from "./use-pin-pad";

interface PinPanelProps {
  heading: string;
  /** Name of the profile that the PIN opens. */
  name: string;
  check: (pin: string) => Promise<unknown>;
  onCancel: () => void;
  onContinue: () => void;
  layout: PinPanelLayout;
}

const { target } = TV_SCREENS.TvProfiles;

/** Back closes the panel alone, until the viewer has gone on. */
function usePanelBack(enabled: boolean, onBack: () => void) {
  usePreventRemove(enabled, onBack);
  useRemoteAction((action) => {
    if (action === "back") onBack();
    return action === "back";
  }, enabled);
}

/** Takes a PIN from its own pad or from the remote control's digits. */
export function PinPanel({ heading, name, check, onCancel, onContinue, layout }: PinPanelProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { pad, press } = usePinPad(check);
  const nodes = useFocusNodes();
  const isAccepted = pad.phase === "accepted";

  useRemoteDigit((digit) => {
    press(digit);
    return true;
  });

  const hasFocus = useRef(false);
  useEffect(() => {
    hasFocus.current = false;
    const first = isAccepted ? "pinContinue" : `pinKey.${PAD_INITIAL_INDEX}`;
    return claimFocus(nodeTarget(nodes, first), () => hasFocus.current);
  }, [nodes, isAccepted]);
  const onFocus = () => {
    hasFocus.current = true;
  };

  // The panel holds the screen, so it has to let go before the viewer can go on.
  const [goesOn, setGoesOn] = useState(false);
  const goOn = useEffectEvent(onContinue);
  useEffect(() => {
    if (goesOn) goOn();
  }, [goesOn]);
  usePanelBack(!goesOn, isAccepted ? () => setGoesOn(true) : onCancel);

  function note() {
    if (pad.phase === "rejected") return pad.error;
    if (pad.phase === "accepted") return t("tvProfiles.pinAccepted", { name });
    return t(pad.phase === "checking" ? "pin.checking" : "tvProfiles.pinBody");
  }

  const type = (box: PinPanelLayout["note"], weight: 400 | 500) =>
    withLetterRoom(locale, { ...box, fontFamily: fontFor(locale, weight) });
  const edge = padEdgeColumn(isRtl(layoutDirection()));
  const edgeLinks = focusLinks({ start: nodes.node("pinCancel") });
  const { padX, padY, column, columnGap, stack, keyGap } = layout;
  return (
    <FocusZone
      trap
      testID="tv-profiles-pin"
      accessibilityViewIsModal
      style={[
        styles.panel,
        { gap: columnGap, paddingHorizontal: padX, paddingVertical: padY, backgroundColor: c.raised },
      ]}
    >
      <View style={[styles.texts, { width: column, gap: stack }]}>
        <Text accessibilityRole="header" style={[type(layout.heading, 500), { color: c.ink }]}>
          {heading}
        </Text>
        <PinDots count={pad.pin.length} layout={layout} />
        <Text
          accessibilityLiveRegion="polite"
          testID="tv-profiles-pin-note"
          style={[type(layout.note, 400), { color: pad.phase === "rejected" ? c.danger : c.muted }]}
        >
          {note()}
        </Text>
        {isAccepted ? (
          <TvButton
            key="continue"
            ref={nodes.ref("pinContinue")}
            target={target("pinContinue")}
            variant="primary"
            label={t("tvProfiles.continueAs", { name })}
            lang={locale}
            onPress={() => setGoesOn(true)}
            onFocus={onFocus}
          />
        ) : (
          <TvButton
            key="cancel"
            ref={nodes.ref("pinCancel")}
            target={target("pinCancel")}
            variant="inset"
            label={t("tvProfiles.chooseAnother")}
            lang={locale}
            onPress={onCancel}
          />
        )}
      </View>
      <View testID="tv-profiles-pin-pad" style={[LEFT_TO_RIGHT, styles.pad, layout.pad, { gap: keyGap }]}>
        {PAD_KEYS.map((key, index) => (
          <PadButton
            key={key}
            ref={nodes.ref(`pinKey.${index}`)}
            padKey={key}
            target={target("pinKey", { index })}
            links={padColumn(index) === edge ? edgeLinks : {}}
            layout={layout}
            busy={!takesKeys(pad)}
            onPress={() => press(key)}
            onFocus={isAccepted ? () => {} : onFocus}
          />
        ))}
      </View>
    </FocusZone>
  );
}

const styles = StyleSheet.create({
  panel: {
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "center",
    borderRadius: tokens.radius.lg,
    ...boxShadow("dialog"),
  },
  texts: { alignItems: "flex-start" },
  pad: { flexDirection: "row", flexWrap: "wrap" },
});
