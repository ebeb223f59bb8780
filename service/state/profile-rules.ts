import { AGE_BANDS, defaultRank, isTileColour, pinComplete, profileNameOk } from "vyx-common/models/profiles";
import { isRecord, type JsonRecord } from "vyx-common/models/values";
import { type Answer, refuse } from "../http/answer";
import type { Account, KidsRules, Profile } from "./records";

const TIME_OF_DAY = /^([01]\d|2[0-3]):[0-5]\d$/;

const DEFAULT_KIDS_RULES: KidsRules = {
  ageBand: "5-8",
  maxMaturityRank: 1,
  bedtime: null,
  dailyLimitMin: null,
  blockedTitleIds: [],
};

function nameRefusal(name: unknown, account: Account, own?: Profile): Answer | null {
  if (typeof name !== "string" || !profileNameOk(name)) return refuse(422, "NAME_RULE");
  const folded = name.trim().toLowerCase();
  const taken = account.profiles.some((other) => other !== own && other.name.toLowerCase() === folded);
  return taken ? refuse(409, "NAME_TAKEN") : null;
}

const colourFits = (colour: unknown, kind: Profile["kind"]) =>
  kind === "kids" ? colour === "kids" : isTileColour(String(colour));

const isBedtime = (value: unknown) =>
  isRecord(value) &&
  [value.start, value.end].every((time) => TIME_OF_DAY.test(String(time))) &&
  value.start !== value.end;

/** Null when they contradict each other. */
export function kidsRulesWith(base: KidsRules | null, changes: unknown): KidsRules | null {
  const rules = { ...(base ?? DEFAULT_KIDS_RULES), ...(isRecord(changes) ? changes : {}) };
  const fits =
    AGE_BANDS.includes(rules.ageBand) &&
    Number.isInteger(rules.maxMaturityRank) &&
    rules.maxMaturityRank >= 0 &&
    rules.maxMaturityRank <= defaultRank(rules.ageBand) &&
    (rules.bedtime === null || isBedtime(rules.bedtime)) &&
    (rules.dailyLimitMin === null || Number(rules.dailyLimitMin) > 0) &&
    Array.isArray(rules.blockedTitleIds);
  return fits ? rules : null;
}

/** Validates the profile fields of a request. A new profile needs all of them. */
export function profileRefusal(fields: JsonRecord, account: Account, own?: Profile): Answer | null {
  const kind = own?.kind ?? fields.kind;
  if (kind !== "adult" && kind !== "kids") return refuse(400, "INVALID");
  if (!own || "name" in fields) {
    const refusal = nameRefusal(fields.name, account, own);
    if (refusal) return refusal;
  }
  if ((!own || "avatarColour" in fields) && !colourFits(fields.avatarColour, kind))
    return refuse(422, "AVATAR_RULE");
  if (fields.pin !== undefined && fields.pin !== null && !pinComplete(String(fields.pin)))
    return refuse(422, "PIN_RULE");
  if (fields.kids !== undefined && (kind !== "kids" || !kidsRulesWith(own?.kids ?? null, fields.kids))) {
    return refuse(422, "POLICY_RULE");
  }
  return null;
}
