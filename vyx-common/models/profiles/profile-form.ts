import type { Profile, ProfileKind } from "../service/me";
import type { KidsPolicy } from "./kids-policy";
import { defaultKids, type KidsRules, kidsRulesOf } from "./kids-rules";
import { finalProfileName, profileNameOk } from "./profile-name";
import { pinComplete } from "./profile-pin";
import { TILE_COLOURS } from "./profile-tile";

/** A profile as its editor holds it. */
export interface ProfileForm {
  kind: ProfileKind;
  /** As typed. */
  name: string;
  avatarColour: string;
  language: string;
  autoplayNext: boolean;
  /** The profile is to have a PIN, as every kids profile does. */
  pinLock: boolean;
  /** Empty unless a new one was typed. */
  pin: string;
  /** Null for an adult. */
  kids: KidsRules | null;
}

export type ProfileProblem = "name" | "pin" | "bedtime";

const FIRST_CHOICE = "tile-plum";
const NEW_COLOURS: readonly string[] = [
  FIRST_CHOICE,
  ...TILE_COLOURS.filter((colour) => colour !== FIRST_CHOICE),
];

export function newProfileForm(
  kind: ProfileKind,
  usedColours: readonly string[],
  language: string,
): ProfileForm {
  const isKids = kind === "kids";
  const freeColour = NEW_COLOURS.find((colour) => !usedColours.includes(colour)) ?? FIRST_CHOICE;
  return {
    kind,
    name: "",
    avatarColour: isKids ? "kids" : freeColour,
    language,
    autoplayNext: !isKids,
    pinLock: isKids,
    pin: "",
    kids: isKids ? defaultKids() : null,
  };
}

export function formFromProfile(profile: Profile, policy: KidsPolicy | null): ProfileForm {
  const { kind, name, avatarColour, language, autoplayNext = true, hasPin } = profile;
  const isKids = kind === "kids";
  return {
    kind,
    name,
    avatarColour,
    language,
    autoplayNext,
    pinLock: isKids || hasPin,
    pin: "",
    kids: isKids ? kidsRulesOf(policy) : null,
  };
}

/** Validation errors that keep the form from being saved. */
export function formProblems(form: ProfileForm, profile: Profile | null, fallback: string): ProfileProblem[] {
  const { name, pinLock, pin, kids } = form;
  const needsPin = !profile?.hasPin || pin !== "";
  const problems: Readonly<Record<ProfileProblem, boolean>> = {
    name: !profileNameOk(finalProfileName(name, fallback)),
    pin: pinLock && needsPin && !pinComplete(pin),
    bedtime: kids !== null && kids.bedtimeStart === kids.bedtimeEnd,
  };
  return (Object.keys(problems) as ProfileProblem[]).filter((problem) => problems[problem]);
}
