import { useLatest } from "vyx-common/react";
import { useAvailability } from "../../app/online-reporting";
import { useSession } from "../../app/session/session-provider";
import { useOnAuthRequired } from "../../app/session/sign-in-gates";

/** Viewer and service state for each start. The first object returned stays valid. */
export function useStartAccess() {
  const isSignedIn = useSession()?.signedIn === true;
  const onAuthRequired = useOnAuthRequired();
  const { beforeAction } = useAvailability("playbackStart");
  const latest = useLatest(isSignedIn);
  return { isSignedIn: () => latest.current, beforeStart: () => void beforeAction(), onAuthRequired };
}
