import { type AuthStage, authStage } from "../models/session";
import { useAuthFlow } from "./auth-flow-provider";
import { usePorts } from "./ports-provider";
import { useSession } from "./session-provider";

/** Which part of the application the viewer may be in. */
export function useAuthStage(): AuthStage {
  const { known, me } = useSession();
  const { pending } = useAuthFlow();
  const { toggles } = usePorts();
  return authStage({ known, me, pending, guestMode: toggles.guestModeEnabled() });
}
