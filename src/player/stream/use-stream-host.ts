import { useEffect, useState } from "react";
import { stopLate } from "../session";
import { dropHeld, noAnswer, startLive, startOrHeld, startTitle } from "../start";
import { titlePlaces } from "../start/title-places";
import { useStartAccess } from "../start/use-start-access";
import { useIsSeen } from "../use-is-seen";
import { createStreamHost, type FullPlayerMode, type StreamHost } from "./stream-host";

/** The host of the screen's streams. It gives none while nobody can see them. */
export function useStreamHost(mode: FullPlayerMode): StreamHost {
  const { isSignedIn, beforeStart, onAuthRequired } = useStartAccess();
  const [host] = useState(() =>
    createStreamHost({
      mode,
      places: titlePlaces(mode.kind === "vod" ? mode.startSec : undefined),
      startTitle: (titleId) => startOrHeld(titleId, (id) => startTitle(id, isSignedIn())),
      startLive: (channelId, slotId) => startLive(channelId, slotId, isSignedIn()),
      noAnswer,
      dropHeld,
      stopLate,
      beforeStart,
      onAuthRequired,
    }),
  );
  useEffect(() => {
    void host.open();
    return host.close;
  }, [host]);
  const isSeen = useIsSeen();
  useEffect(() => host.seen(isSeen), [host, isSeen]);
  return host;
}
