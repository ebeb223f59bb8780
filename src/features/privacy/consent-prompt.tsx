import { useLayoutEffect, useRef } from "react";
import type { RootNavigation } from "../../nav/use-root-state";
import { isTV } from "../../platform/device";
import { restoreFocusBehind } from "../../tv/focus-record";
import { ConsentSheet } from "./phone/consent-sheet";
import { useModalOnTop, useRouteOnTop } from "./routes-on-top";
import { TvConsentPanel } from "./tv/tv-consent-panel";
import { useConsentPrompt } from "./use-consent-prompt";

interface ConsentPromptProps {
  navigation: RootNavigation;
}

export function PhoneConsentPrompt({ navigation }: ConsentPromptProps) {
  const { promptDue, save, dismissPrompt } = useConsentPrompt();
  const covered = useModalOnTop(navigation);
  return promptDue && !covered ? <ConsentSheet save={save} onClose={dismissPrompt} /> : null;
}

export function TvConsentPrompt({ navigation }: ConsentPromptProps) {
  const { promptDue, save, dismissPrompt } = useConsentPrompt();
  const covered = useRouteOnTop(navigation);
  const shown = promptDue && !covered;

  const wasShown = useRef(false);
  useLayoutEffect(() => {
    const isOver = wasShown.current && !promptDue;
    wasShown.current = shown;
    // A route that covers the panel takes the focus itself.
    return isOver ? restoreFocusBehind() : undefined;
  }, [shown, promptDue]);

  return shown ? <TvConsentPanel save={save} onClose={dismissPrompt} /> : null;
}

/** Asks for the viewer's consent while the service wants it. */
export const ConsentPrompt = (props: ConsentPromptProps) =>
  isTV() ? <TvConsentPrompt {...props} /> : <PhoneConsentPrompt {...props} />;
