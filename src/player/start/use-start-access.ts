import { useLatest } from "vyx-common/react";
import { useAvailability } from "../../app/online-reporting";
import { useSession } from "../../app/session/session-provider";
import { useOnAuthRequired } from "../../app/session/sign-in-gates";

/** What a player needs to know of the viewer and the service at each start. It may keep the first record for good. */
export function useStartAccess() {
  const isSignedIn = useSession()?.signedIn === true;
  const onAuthRequired = useOnAuthRequired();
  const { beforeAction } = useAvailability("playbackStart");
  const latest = useLatest(isSignedIn);
  return { isSignedIn: () => latest.current, beforeStart: () => void beforeAction(), onAuthRequired };
}
