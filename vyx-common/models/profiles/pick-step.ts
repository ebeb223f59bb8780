import type { Profile } from "../service/me";
import { pinPurpose } from "./profile-pin";

export type PickStep = "edit" | "home" | "pin" | "select";

/** What a press on a profile leads to. */
export function pickStep(active: Profile | null, chosen: Profile, managing: boolean): PickStep {
  if (managing) return "edit";
  if (chosen.id === active?.id) return "home";
  return pinPurpose(active, chosen) ? "pin" : "select";
}
