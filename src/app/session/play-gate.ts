import { useEffect, useEffectEvent, useRef, useState } from "react";
import { type NavTarget, type RouteName, stageStep, VIEWER_STEPS } from "vyx-common/models/navigation";
import type { Me } from "vyx-common/models/service";
import { useConfig, useConfigAnswered, useConfigLoaded, useLatest } from "vyx-common/react";
import { consumePendingPlay, savePendingPlay } from "./pending-intents";
import { isSecondPress } from "./second-press";
import { useSession } from "./session-provider";
import { type GateNavigation, type Navigate, replaceBy, useGateNavigation } from "./sign-in-gates";
import { useAuthStage } from "./use-auth-stage";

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

  function open(target: NavTarget) {
    if (!isSecondPress()) openTarget(target, me, settled ? switches : undefined, navigate);
  }
  const latest = useLatest(open);
  return useRef((target: NavTarget) => latest.current(target)).current;
}

/** What a viewer does before anything plays, null for nothing. Until somebody is chosen, an account has a guest's rights. */
export function useStepBeforePlay(): RouteName | null {
  const stage = useAuthStage();
  const { switches } = useConfig();
  if (stage === "home" || guestWatchingAllowed(switches)) return null;
  return stageStep(stage) ?? "SignIn";
}

/** Holds a play until the viewer has taken a step, which takes the place of the screen on show. */
export function playAfter(step: RouteName, target: NavTarget, navigation: GateNavigation): void {
  savePendingPlay(target);
  const below = navigation.getState().routes.at(-2)?.name;
  // A link may come in the middle of a step.
  if (below && VIEWER_STEPS.has(below)) navigation.goBack();
  else replaceBy(step, navigation);
}

/**
 * Whether the player on this route may play. A link leads here past every button, so the route checks for itself: a
 * play that a step has to come before is held, and the step replaces the route. Once the service has allowed it, it
 * stays open.
 */
export function usePlayerRoute(target: NavTarget): boolean {
  const step = useStepBeforePlay();
  const settled = useConfigLoaded();
  const answered = useConfigAnswered();
  const navigation = useGateNavigation();

  const [open, setOpen] = useState(false);
  if (!step && answered && !open) setOpen(true);

  const refuse = useEffectEvent((first: RouteName) => playAfter(first, target, navigation));
  const due = settled && !open ? step : null;
  useEffect(() => {
    if (due) refuse(due);
  }, [due]);
  return open || !step;
}
