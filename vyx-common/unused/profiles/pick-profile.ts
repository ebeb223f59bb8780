import { pickStep } from "../../models/profiles/pick-step";
import { type PinPurpose, pinComplete, pinPurpose } from "../../models/profiles/profile-pin";
import { ApiError } from "../../models/service/api-error";
import type { Me, Profile } from "../../models/service/me";

export type PickOutcome =
  | { kind: "edit"; profile: Profile }
  | { kind: "home" }
  | { kind: "pin"; purpose: PinPurpose | null; profile: Profile }
  | { kind: "selected"; me: Me }
  | { kind: "wrong-pin"; profile: Profile }
  | { kind: "locked"; profile: Profile; retryAfterSec?: number };

interface ProfileSelector {
  setActiveProfile(profileId: string, pin?: string): Promise<Me>;
}

function refusedPick(error: unknown, active: Profile | null, profile: Profile): PickOutcome {
  if (error instanceof ApiError) {
    const { retryAfterSec } = (error.details ?? {}) as { retryAfterSec?: unknown };
    if (error.code === "PIN_REQUIRED") return { kind: "pin", purpose: pinPurpose(active, profile), profile };
    if (error.code === "PIN_INVALID") return { kind: "wrong-pin", profile };
    if (error.code === "PIN_LOCKED") {
      return { kind: "locked", profile, ...(typeof retryAfterSec === "number" && { retryAfterSec }) };
    }
  }
  throw error;
}

/** Does what a press on a profile leads to, as far as the service is concerned. */
export async function pickProfile(
  api: ProfileSelector,
  active: Profile | null,
  chosen: Profile,
  { managing = false, pin = "" }: { managing?: boolean; pin?: string } = {},
): Promise<PickOutcome> {
  const step = pickStep(active, chosen, managing);
  if (step === "edit") return { kind: "edit", profile: chosen };
  if (step === "home") return { kind: "home" };
  const hasPin = pinComplete(pin);
  if (step === "pin" && !hasPin) {
    return { kind: "pin", purpose: pinPurpose(active, chosen), profile: chosen };
  }
  try {
    return { kind: "selected", me: await api.setActiveProfile(chosen.id, hasPin ? pin : undefined) };
  } catch (error) {
    return refusedPick(error, active, chosen);
  }
}
