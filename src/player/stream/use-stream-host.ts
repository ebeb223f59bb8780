import { useIsFocused, useNavigation } from "@react-navigation/native";
import { useEffect, useEffectEvent, useState } from "react";
import type { PlaybackDescriptor } from "vyx-common/models/playback";
import { useActiveProfile } from "../../app/session/session-provider";
import type { GateNavigation } from "../../app/session/sign-in-gates";
import { steadyTimers } from "../../platform/timers";
import { endSession } from "../session";
import { dropHeld, noAnswer, startLive, startOrHeld, startTitle } from "../start";
import { titlePlaces } from "../start/title-places";
import { useStartAccess } from "../start/use-start-access";
import { useIsSeen } from "../use-is-seen";
import { usePlayerState } from "../use-player-state";
import {
  createStreamHost,
  type FullPlayerMode,
  type StreamHost,
  type StreamHostOptions,
} from "./stream-host";

/** What differs for films on televisions. */
interface PlayerRules extends Pick<StreamHostOptions, "renewalAllowed"> {
  startTitle(titleId: string, signedIn: boolean): Promise<PlaybackDescriptor>;
}

const DEFAULT_RULES: PlayerRules = { startTitle, renewalAllowed: () => false };

/** The host of the screen's streams. It gives none while nobody can see them. */
export function useStreamHost(mode: FullPlayerMode, rules = DEFAULT_RULES): StreamHost {
  const { isSignedIn, beforeStart, onAuthRequired } = useStartAccess();
  const [host] = useState(() =>
    createStreamHost({
      mode,
      places: titlePlaces(mode.kind === "vod" ? mode : {}),
      startTitle: (titleId) => startOrHeld(titleId, (id) => rules.startTitle(id, isSignedIn())),
      startLive: (channelId, slotId) => startLive(channelId, slotId, isSignedIn()),
      renewalAllowed: rules.renewalAllowed,
      noAnswer,
      dropHeld,
      endSession,
      now: steadyTimers.now,
      beforeStart,
      onAuthRequired,
    }),
  );
  useEffect(() => {
    void host.open();
    return host.close;
  }, [host]);
  const profileId = useActiveProfile()?.id;
  useEffect(() => host.watchedBy(profileId), [host, profileId]);
  const isSeen = useIsSeen();
  useEffect(() => host.seen(isSeen), [host, isSeen]);
  return host;
}

/** Closes the player when there is nothing more to play for its viewer, or gives its place to what is due instead. */
export function useHostEnd(host: StreamHost, close: () => void): void {
  const navigation = useNavigation<GateNavigation>();
  const isOver = usePlayerState(host, (each) => each.state().status === "over");
  const isOnTop = useIsFocused();
  const onEnd = useEffectEvent(() => {
    const state = host.state();
    const titleId = state.status === "over" ? state.dueIn : undefined;
    if (titleId) navigation.replace?.("Player", { titleId, isDue: true });
    else close();
  });
  useEffect(() => {
    // From under another screen, it would take that one away.
    if (isOver && isOnTop) onEnd();
  }, [isOver, isOnTop]);
}
