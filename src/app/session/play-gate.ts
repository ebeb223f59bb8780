import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { NavTarget } from "vyx-common/models/navigation";
import type { Me } from "vyx-common/models/service";
import { useConfig, useConfigAnswered, useConfigLoaded, useLatest } from "vyx-common/react";
import { consumePendingPlay, savePendingPlay } from "./pending-intents";
import { isSecondPress } from "./second-press";
import { useSession } from "./session-provider";
import { type Navigate, replaceBySignIn, useGateNavigation, useReadyOnTop } from "./sign-in-gates";

type Switches = Readonly<Record<string, boolean>>;

export const guestWatchingAllowed = (switches: Switches): boolean =>
  switches["watch.guest"] === true || switches["signin.paused"] === true;

export const playNeedsSignIn = (me: Me | null, switches: Switches): boolean =>
  me?.signedIn !== true && !guestWatchingAllowed(switches);

export const isPlayTarget = ({ name }: NavTarget): boolean => name === "Player" || name === "LivePlayer";

/** The position that a screen offers may be out of date; without one, the player finds the newest. 0 is a restart. */
function withoutOldPosition(target: NavTarget): NavTarget {
  const { startSec, ...params } = target.params ?? {};
  return startSec ? { ...target, params } : target;
}

/**
 * Opens a target; a play that needs an account is held, and sign-in opens instead. While the switches aren't known, the
 * player's route decides.
 */
export function openTarget(
  wanted: NavTarget,
  me: Me | null,
  switches: Switches | undefined,
  navigate: Navigate,
): "route" | "player" | "signIn" {
  const target = withoutOldPosition(wanted);
  if (switches && isPlayTarget(target) && playNeedsSignIn(me, switches)) {
    savePendingPlay(target);
    navigate("SignIn");
    return "signIn";
  }
  navigate(target.name, target.params);
  return isPlayTarget(target) ? "player" : "route";
}

/** Opens the play that waited for an account. */
export function firePendingPlay(ready: boolean, navigate: Navigate): boolean {
  const target = ready ? consumePendingPlay() : null;
  if (target) navigate(target.name, target.params);
  return target !== null;
}

/** The one way in which screens open a target. The function stays the same. */
export function usePlay(): (target: NavTarget) => void {
  const me = useSession();
  const { switches } = useConfig();
  const settled = useConfigLoaded();
  const { navigate } = useGateNavigation();
  useReadyOnTop(() => void firePendingPlay(true, navigate));

  function open(target: NavTarget) {
    if (!isSecondPress()) openTarget(target, me, settled ? switches : undefined, navigate);
  }
  const latest = useLatest(open);
  return useRef((target: NavTarget) => latest.current(target)).current;
}

/**
 * Whether the player on this route may play. A link leads here past every button, so the route checks for itself: a
 * play that needs an account is held, and sign-in replaces the route. Once the service has allowed it, it stays open.
 */
export function usePlayerRoute(target: NavTarget): boolean {
  const me = useSession();
  const { switches } = useConfig();
  const settled = useConfigLoaded();
  const answered = useConfigAnswered();
  const navigation = useGateNavigation();

  const allowed = !playNeedsSignIn(me, switches);
  const [open, setOpen] = useState(false);
  if (allowed && answered && !open) setOpen(true);

  const refuse = useEffectEvent(() => {
    savePendingPlay(target);
    replaceBySignIn(navigation);
  });
  const refused = settled && !open && !allowed;
  useEffect(() => {
    if (refused) refuse();
  }, [refused]);
  return open || allowed;
}
