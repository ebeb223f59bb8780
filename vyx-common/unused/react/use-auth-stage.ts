import { type AuthStage, authStage } from "../../models/session";
import { useAuthFlow } from "../../react/auth-flow-provider";
import { usePorts } from "../../react/ports-provider";
import { useSession } from "../../react/session-provider";

/** Which part of the application the viewer may be in. */
export function useAuthStage(): AuthStage {
  const { known, me } = useSession();
  const { pending } = useAuthFlow();
  const { toggles } = usePorts();
  return authStage({ known, me, pending, guestMode: toggles.guestModeEnabled() });
}
