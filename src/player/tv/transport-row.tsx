import { memo } from "react";
import type { TextKey } from "vyx-common/brand";
import { controlsBusy, controlsShowPause, type TransportId } from "vyx-common/tv";
import { useI18n } from "../../app/locale-provider";
import { focusLinks } from "../../tv/focus-links";
import type { FocusTarget } from "../../tv/focus-target";
import { TV_SCREENS } from "../../tv/screens";
import type { IconName } from "../../ui/icon";
import { TvButton } from "../../ui/tv/tv-button";
import type { TitlePlayer } from "./title-player";
import type { ControlFocus } from "./use-control-focus";
import { usePlayerState } from "./use-player-state";

const LOOKS: Readonly<Record<TransportId, { label: TextKey; icon: IconName; iconOnly: boolean }>> = {
  seekBack: { label: "player.back10", icon: "replay10", iconOnly: true },
  playPause: { label: "player.play", icon: "play", iconOnly: true },
  seekForward: { label: "player.fwd10", icon: "forward10", iconOnly: true },
  startOver: { label: "player.startOver", icon: "restart", iconOnly: false },
  nextEpisode: { label: "player.next", icon: "skip-next", iconOnly: false },
};

function lookOf(id: TransportId, isBusy: boolean, showsPause: boolean) {
  if (id !== "playPause") return LOOKS[id];
  if (isBusy) return { ...LOOKS.playPause, label: "player.loading" as const };
  return showsPause ? ({ label: "player.pause", icon: "pause", iconOnly: true } as const) : LOOKS.playPause;
}

interface TransportRowProps {
  player: TitlePlayer;
  /** The control over the row. The engine alone might prefer a smaller one further up. */
  above: FocusTarget;
  focus: ControlFocus;
}

export const TransportRow = memo(function TransportRow({ player, above, focus }: TransportRowProps) {
  const { t, locale } = useI18n();
  const isBusy = usePlayerState(player, (each) => controlsBusy(each.controls()));
  const showsPause = usePlayerState(player, (each) => controlsShowPause(each.controls()));
  return player.transport.map((id) => {
    const { label, icon, iconOnly } = lookOf(id, isBusy, showsPause);
    const waits = isBusy && id !== "nextEpisode";
    return (
      <TvButton
        key={id}
        ref={focus.ref(id)}
        target={TV_SCREENS.TvPlayer.target(id)}
        variant={id === "playPause" ? "primary" : "secondary"}
        label={t(label)}
        lang={locale}
        icon={icon}
        iconOnly={iconOnly}
        busy={waits && id === "playPause" ? "spinner" : waits}
        links={focusLinks({ up: above })}
        onPress={() => player.press(id)}
        onFocus={() => focus.focused(id)}
        glass
      />
    );
  });
});
