import { randomUUID } from "node:crypto";
import { canAdd } from "vyx-common/models/profiles";
import { isRecord, type JsonRecord } from "vyx-common/models/values";
import { noContent, notFound, ok, refuse } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { newProfile } from "../state/accounts";
import { kidsRulesWith, profileRefusal } from "../state/profile-rules";
import type { Profile } from "../state/records";
import { storeSecret } from "../state/secret";
import type { SignedInCaller } from "../state/sessions";
import { watchedToday } from "../state/watch-time";
import { createAccess } from "./access";
import { profileView } from "./account-views";

/** Settings that a kids profile's own player and account page can change. */
const OWN_SETTINGS = new Set(["autoplayNext", "autoplayPreviews", "subtitleSize", "language"]);

const kidsActive = ({ profile }: SignedInCaller) => profile?.kind === "kids";
const changesOnlySettings = (changes: JsonRecord) =>
  Object.keys(changes).every((name) => OWN_SETTINGS.has(name));

function change(profile: Profile, changes: JsonRecord) {
  if (typeof changes.name === "string") profile.name = changes.name.trim();
  if (typeof changes.avatarColour === "string") profile.avatarColour = changes.avatarColour;
  if (typeof changes.language === "string") profile.language = changes.language;
  if (typeof changes.autoplayNext === "boolean") profile.autoplayNext = changes.autoplayNext;
  if (typeof changes.autoplayPreviews === "boolean") profile.autoplayPreviews = changes.autoplayPreviews;
  const size = changes.subtitleSize;
  if (size === "small" || size === "medium" || size === "large") profile.subtitleSize = size;
  if (changes.pin === null) profile.pin = null;
  else if (changes.pin !== undefined) profile.pin = storeSecret(String(changes.pin));
  if (changes.kids !== undefined) profile.kids = kidsRulesWith(profile.kids, changes.kids);
}

export function profileRoutes(service: Service): Routes {
  const { signedIn } = createAccess(service);
  return {
    "GET /v1/me/profiles": signedIn((_, { account }) => ok({ items: account.profiles.map(profileView) })),

    "POST /v1/me/profiles": signedIn(({ body }, caller) => {
      const fields = isRecord(body) ? body : {};
      const { profiles } = caller.account;
      if (kidsActive(caller)) return refuse(403, "KIDS_PROFILE_ACTIVE");
      if (!canAdd(profiles)) return refuse(409, "PROFILE_LIMIT");
      const refusal = profileRefusal(fields, caller.account);
      if (refusal) return refusal;
      const kind = fields.kind === "kids" ? "kids" : "adult";
      const profile = newProfile({ id: `prf_${randomUUID()}`, name: "", kind, avatarColour: "" });
      change(profile, kind === "kids" ? { kids: {}, ...fields } : fields);
      profiles.push(profile);
      return ok(profileView(profile));
    }),

    "PATCH /v1/me/profiles/:id": signedIn(({ body, params }, caller) => {
      const changes = isRecord(body) ? body : {};
      const profile = caller.account.profiles.find(({ id }) => id === params.id);
      if (!profile) return notFound();
      const ownSettings = profile === caller.profile && changesOnlySettings(changes);
      if (kidsActive(caller) && !ownSettings) return refuse(403, "KIDS_PROFILE_ACTIVE");
      const refusal = profileRefusal(changes, caller.account, profile);
      if (refusal) return refusal;
      change(profile, changes);
      return ok(profileView(profile));
    }),

    "DELETE /v1/me/profiles/:id": signedIn(({ params }, caller) => {
      const { account } = caller;
      const profile = account.profiles.find(({ id }) => id === params.id);
      if (!profile) return notFound();
      if (kidsActive(caller)) return refuse(403, "KIDS_PROFILE_ACTIVE");
      if (account.profiles.length === 1) return refuse(409, "LAST_PROFILE");
      if (profile === caller.profile) return refuse(409, "PROFILE_ACTIVE");
      account.profiles = account.profiles.filter((other) => other !== profile);
      return noContent();
    }),

    "GET /v1/me/profiles/:id/policy": signedIn(({ params }, { account }) => {
      const profile = account.profiles.find(({ id }) => id === params.id);
      if (!profile?.kids) return notFound();
      return ok({ ...profile.kids, watchedTodaySec: watchedToday(profile, service.now()) });
    }),
  };
}
