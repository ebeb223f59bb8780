import type { ReactNode } from "react";
import { consentViewerOf } from "vyx-common/models/consent";
import { ConsentProvider } from "vyx-common/react";
import { useSessionState } from "../session/session-provider";
import { useLaunchDone } from "../startup";
import { initConsent } from "./consent";

/** Hands the viewer's consent to the screens, and the viewer to the store. */
export function AppConsentProvider({ children }: { children?: ReactNode }) {
  const { me, known } = useSessionState();
  const launchDone = useLaunchDone();
  return (
    <ConsentProvider store={initConsent()} viewer={known ? consentViewerOf(me) : null} usable={launchDone}>
      {children}
    </ConsentProvider>
  );
}
