/*
 * Lays a sheet over the title page in which the viewer picks audio and subtitles. Both rows of
 * chips share one set of handlers, and a pick goes straight to the parent, which answers with a
 * new menu while the sheet stays open. The close button, the back action and an attempt to leave
 * the screen all end in onClose. The parent unmounts the sheet, and that ends the search for first
 * focus.
 */
import { usePreventRemove } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { menuEntry, type TrackMenu, type TrackMenuChip } from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import type { FocusNodes } from "../../../tv/focus-nodes";
import { FocusZone } from "../../../tv/focus-zone";
import { nodeTarget } from "../../../tv/node-target";
import { TV_SCREENS } from "../../../tv/screens";
import { useTvType } from "../../../tv/tv-type";
import { useRemoteAction } from "../../../tv/use-remote-action";
import { useTheme } from "../../../ui/theme/theme";
import { tokens } from "../../../ui/theme/tokens";
import { TrackChipRow } from "../../../ui/tv/track-chip-row";
import { TvButton } from "../../../ui/tv/tv-button";
import { createFirstFocus } from "./first-focus";

interface TrackSheetProps {
  menu: TrackMenu;
  nodes: FocusNodes;
  /** From the window's edge. */
  inset: number;
  onPick(chip: TrackMenuChip): void;
  onClose(): void;
}

const { target } = TV_SCREENS.TvTitle;

/** Lies over the title page. Every way out of it closes it. */
export function TrackSheet({ menu, nodes, inset, onPick, onClose }: TrackSheetProps) {
  const { c } = useTheme();
  const { locale, t } = useI18n();
  const { type } = useTvType();

  // Read once, on mounting. The menu is rebuilt after a pick, and an entry that followed it could
  // pull focus to another chip while the viewer is moving about.
  const [entry] = useState(() => menuEntry(menu)?.key);
  const [firstFocus] = useState(() => createFirstFocus());
  // The effect does nothing but hand back its cleanup: stop runs when the sheet goes away, so that
  // a pending request does not outlive it.
  useEffect(() => firstFocus.stop, [firstFocus]);

  // Holds for as long as the sheet is mounted: removing the screen is held back and the sheet is
  // closed instead, so a first attempt to leave does not take the title page along.
  usePreventRemove(true, onClose);
  useRemoteAction((action) => {
    if (action === "back") onClose();
    return action === "back";
  });

  const chips = {
    lang: locale,
    t,
    targetFor: (chip: TrackMenuChip) => target(chip.target, { index: chip.index }),
    // Each chip may report its control, but just the one with the entry key is passed on to ask
    // for focus. Once a chip has focus, took is told through onChipFocus.
    chipRef(chip: TrackMenuChip, control: View | null) {
      if (chip.key === entry) firstFocus.ask(control);
    },
    onChipFocus: firstFocus.took,
    onPick,
  };
  return (
    <View style={[styles.scrim, { backgroundColor: c.scrim }]}>
      <FocusZone
        trap
        testID="tv-title-tracks-sheet"
        accessibilityViewIsModal
        style={[styles.sheet, { backgroundColor: c.surface, padding: inset }]}
      >
        <Text accessibilityRole="header" style={[type("tv_heading"), { color: c.ink }]}>
          {t("title.audioSubtitles")}
        </Text>
        <TrackChipRow {...chips} row={menu.audio} heading={t("player.audio")} />
        <TrackChipRow {...chips} row={menu.text} heading={t("player.subtitles")} />
        <FocusZone trap={{ left: true, right: true }} destinations={[nodeTarget(nodes, "tracksClose")]}>
          <TvButton
            ref={nodes.ref("tracksClose")}
            target={target("tracksClose")}
            label={t("title.close")}
            lang={locale}
            onPress={onClose}
          />
        </FocusZone>
      </FocusZone>
    </View>
  );
}

const styles = StyleSheet.create({
  scrim: { ...StyleSheet.absoluteFill, justifyContent: "flex-end" },
  sheet: {
    alignItems: "center",
    gap: tokens.space[8],
    borderTopLeftRadius: tokens.radius.xl,
    borderTopRightRadius: tokens.radius.xl,
  },
});
