import type { PasskeyPurpose } from "vyx-common/models/service";
import { passkeys } from "../../adapters";
import { passkeyOptions, passkeyVerify } from "../../api/client";
import { useToggles } from "../../app/config/config-provider";

export function usePasskeysOffered(): boolean {
  const toggles = useToggles();
  return toggles.passkeys && passkeys().supported();
}

/** Hands a passkey of this device to the service. Returns its challenge, or null when the device gave no passkey. */
export async function exchangePasskey(purpose: PasskeyPurpose): Promise<string | null> {
  const { challengeId, options } = await passkeyOptions(purpose);
  const device = passkeys();
  const credential = await (purpose === "register" ? device.create(options) : device.get(options));
  if (!credential) return null;
  await passkeyVerify(challengeId, credential);
  return challengeId;
}
