import type { ReactNode } from "react";
import { consentViewerOf } from "vyx-common/models/consent";
import { ConsentProvider } from "vyx-common/react";
import { initConsent } from "./consent";
import { useSessionState } from "./session-provider";
import { useLaunchDone } from "./startup";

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
