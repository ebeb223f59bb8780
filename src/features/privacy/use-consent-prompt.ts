import { useSyncExternalStore } from "react";
import { useConsent } from "vyx-common/react";
import { appConsentPlatform } from "../../app/consent";
import { consentPromptInEffect } from "../../app/feature-rules";
import { remoteValues, subscribeRemoteConfig } from "../../app/remote-config";

const isSwitchedOn = () => consentPromptInEffect(remoteValues() ?? {}, appConsentPlatform());

/** What the viewer agreed to, and whether to ask them. */
export function useConsentPrompt() {
  const on = useSyncExternalStore(subscribeRemoteConfig, isSwitchedOn);
  return useConsent(on ? remoteValues() : undefined);
}
