import { isRecord } from "vyx-common/models/values";
import { type Answer, notFound, ok, refuse, withSession } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import type { Profile } from "../state/records";
import { isSecret } from "../state/secret";
import { openProfile } from "../state/sessions";
import { createAccess } from "./access";
import { meView, signedOutView } from "./account-views";

const MAX_WRONG_PINS = 5;
const PIN_LOCK_SEC = 300;

/** The profile whose PIN opens the way: the adult one entered, else the locked kids profile that is left. */
function lockedProfile(active: Profile | null, chosen: Profile): Profile | null {
  if (active?.id === chosen.id) return null;
  if (chosen.kind === "adult" && chosen.pin) return chosen;
  return active?.kind === "kids" && active.pin ? active : null;
}

/** Null when the PIN is right. Never a 401, after which the client would renew its token and send the same PIN again. */
function refusedPin(profile: Profile, pin: unknown, now: number): Answer | null {
  const locked = () =>
    refuse(403, "PIN_LOCKED", { retryAfterSec: Math.ceil((profile.pinLockedUntil - now) / 1000) });
  if (profile.pinLockedUntil > now) return locked();
  if (typeof pin !== "string" || pin === "") return refuse(403, "PIN_REQUIRED");
  if (profile.pin && isSecret(profile.pin, pin)) {
    profile.wrongPins = 0;
    return null;
  }
  profile.wrongPins += 1;
  if (profile.wrongPins < MAX_WRONG_PINS) {
    return refuse(403, "PIN_INVALID", { attemptsLeft: MAX_WRONG_PINS - profile.wrongPins });
  }
  profile.wrongPins = 0;
  profile.pinLockedUntil = now + PIN_LOCK_SEC * 1000;
  return locked();
}

export function meRoutes(service: Service): Routes {
  const { anyone, signedIn } = createAccess(service);
  return {
    "GET /v1/me": anyone((call, caller) => {
      if (caller.kind === "signed-in") return ok(meView(caller.account, caller.profile));
      const handedOver = service.handover.take(call.headers);
      return handedOver ? withSession(ok(handedOver.me), handedOver.session) : ok(signedOutView);
    }),

    "PUT /v1/me/active-profile": signedIn(({ body }, { account, session, profile: active }) => {
      const asked = isRecord(body) ? body : {};
      const chosen = account.profiles.find((profile) => profile.id === asked.profileId);
      if (!chosen) return notFound();
      const locked = lockedProfile(active, chosen);
      const refusal = locked && refusedPin(locked, asked.pin, service.now());
      if (refusal) return refusal;
      openProfile(session, chosen.id);
      return withSession(ok(meView(account, chosen)), { activeProfile: chosen.id });
    }),
  };
}
