import { useSyncExternalStore } from "react";
import { useConsent } from "vyx-common/react";
import { consentPromptInEffect } from "../../app/config/feature-rules";
import { remoteValues, subscribeRemoteConfig } from "../../app/config/remote-config";
import { appConsentPlatform } from "../../app/consent/consent";

const isSwitchedOn = () => consentPromptInEffect(remoteValues() ?? {}, appConsentPlatform());

/** What the viewer agreed to, and whether to ask them. */
export function useConsentPrompt() {
  const on = useSyncExternalStore(subscribeRemoteConfig, isSwitchedOn);
  return useConsent(on ? remoteValues() : undefined);
}
