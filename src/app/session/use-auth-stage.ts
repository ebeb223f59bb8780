/*
 * Gathers what the session, the sign-in flow and guest mode say at each render, and leaves the
 * choice of stage to `authStage`.
 */
import type { AuthStage } from "vyx-common/models/navigation";
import { authStage } from "vyx-common/models/session";
import { useAuthFlow } from "vyx-common/react";
import { useGuestMode } from "../config/guest-mode";
import { useSessionState } from "./session-provider";

export function useAuthStage(): AuthStage {
  const { known, me } = useSessionState();
  const { pending } = useAuthFlow();
  return authStage({ known, me, pending, guestMode: useGuestMode() });
}
