import { memo } from "react";
import type { TextKey } from "vyx-common/brand";
import { controlsBusy, controlsShowPause, type TransportId } from "vyx-common/tv";
import { useI18n } from "../../app/locale-provider";
import { focusLinks } from "../../tv/focus-links";
import type { FocusTarget } from "../../tv/focus-target";
import { TV_SCREENS } from "../../tv/screens";
import type { IconName } from "../../ui/controls/icon";
import { TvButton } from "../../ui/tv/tv-button";
import { useLatePlayerState, usePlayerState } from "../use-player-state";
import type { TvPlayerController } from "./tv-player-controller";
import type { ControlFocus } from "./use-control-focus";

interface Look {
  label: TextKey;
  icon: IconName;
  iconOnly: boolean;
}

const LOOKS: Readonly<Record<TransportId, Look>> = {
  seekBack: { label: "player.back10", icon: "replay10", iconOnly: true },
  playPause: { label: "player.play", icon: "play", iconOnly: true },
  seekForward: { label: "player.fwd10", icon: "forward10", iconOnly: true },
  startOver: { label: "player.startOver", icon: "restart", iconOnly: false },
  nextEpisode: { label: "player.next", icon: "skip-next", iconOnly: false },
};
const PAUSE: Look = { label: "player.pause", icon: "pause", iconOnly: true };
const LOADING: Look = { ...LOOKS.playPause, label: "player.loading" };

/** The same record as long as the button looks the same. */
function lookOf(id: TransportId, { controls }: TvPlayerController): Look {
  if (id !== "playPause") return LOOKS[id];
  if (controlsBusy(controls())) return LOADING;
  return controlsShowPause(controls()) ? PAUSE : LOOKS.playPause;
}

/** A press on them does nothing while the player waits. */
const SEEKING: ReadonlySet<TransportId> = new Set(["seekBack", "seekForward", "startOver"]);

interface TransportButtonProps {
  id: TransportId;
  player: TvPlayerController;
  /** The control over the row. The engine alone might prefer a smaller one further up. */
  above: FocusTarget;
  focus: ControlFocus;
}

export const TransportButton = memo(function TransportButton(props: TransportButtonProps) {
  const { id, player, above, focus } = props;
  const { t, locale } = useI18n();
  const look = usePlayerState(player, (each) => lookOf(id, each));
  const waits = useLatePlayerState(player, ({ controls }) => SEEKING.has(id) && controlsBusy(controls()));
  return (
    <TvButton
      ref={focus.ref(id)}
      target={TV_SCREENS.TvPlayer.target(id)}
      variant={id === "playPause" ? "primary" : "secondary"}
      label={t(look.label)}
      lang={locale}
      icon={look.icon}
      iconOnly={look.iconOnly}
      busy={look === LOADING ? "spinner" : waits}
      links={focusLinks({ up: above })}
      onPress={() => player.press(id)}
      onFocus={() => focus.focused(id)}
      glass
    />
  );
});
