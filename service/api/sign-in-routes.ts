/*
 * Signs a viewer in by a one-time code and makes an account for an address that has none. The
 * calls build on each other through the challenge id: the first route sends a code, the second
 * checks it, and the third accepts only a challenge that has been verified. A known address gets
 * its session at the second step, an unknown one only after the account is made. The identifier
 * comes from the challenge in the later steps and not from the request body.
 */
import { randomUUID } from "node:crypto";
import { brand } from "vyx-common/brand/pandovira";
import { isRecord } from "vyx-common/models/values";
import { ok, refuse } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { accountOf, newAccount, newProfile } from "../state/accounts";
import { CODE_LIFETIME_SEC } from "../state/challenges";
import { storeSecret } from "../state/secret";
import { profileView } from "./account-views";
import { passwordNeeds } from "./password-routes";
import { configDocument } from "./status-routes";

/**
 * Checks the shape alone: one @, no spaces, and a dot with something on both sides after the @.
 */
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
/**
 * A plus and 7 to 15 digits, without spaces or dashes between them.
 */
const PHONE = /^\+\d{7,15}$/;

type Identifier = { ok: true; identifier: string } | { ok: false; code: string };

function readIdentifier(value: unknown): Identifier {
  const identifier = typeof value === "string" ? value.trim().toLowerCase() : "";
  if (EMAIL.test(identifier)) return { ok: true, identifier };
  if (!PHONE.test(identifier)) return { ok: false, code: "IDENTIFIER_INVALID" };
  // Only a well-formed number gets this far, so the viewer learns whether the number is mistyped
  // or its country isn't served.
  const supported = brand.dialCodes.some((dialCode) => identifier.startsWith(dialCode));
  return supported ? { ok: true, identifier } : { ok: false, code: "NUMBER_NOT_SUPPORTED" };
}

export const signInRoutes = (service: Service): Routes => ({
  "POST /v1/auth/code": ({ body }) => {
    // The pause stops new codes only; a code that was already sent can still be verified.
    if (configDocument(service).switches["signin.paused"]) return refuse(403, "SIGN_IN_PAUSED");
    const read = readIdentifier(isRecord(body) && body.identifier);
    if (!read.ok) return refuse(422, read.code);
    const { resendSeconds } = service.conditions.current;
    // The wait that the challenge is given is also the one reported to the client, so its
    // countdown agrees with the refusal.
    const sent = service.challenges.send(read.identifier, resendSeconds);
    if (!sent.ok) return sent.refusal;
    return ok({ challengeId: sent.challengeId, resendSeconds, expiresInSec: CODE_LIFETIME_SEC });
  },

  "POST /v1/auth/code/verify": ({ body, headers }) => {
    const { challengeId, code } = isRecord(body) ? body : {};
    const checked = service.challenges.check(challengeId, code);
    if (!checked.ok) return checked.refusal;
    const account = accountOf(service.store.data, checked.identifier);
    // Without an account there is nothing to open a session for, so the client gets a pending
    // marker and goes on to the form.
    return account
      ? ok({ next: "done", session: service.sessions.open(account, headers) })
      : ok({ next: "create", session: { pending: "create" } });
  },

  "POST /v1/auth/account": ({ body, headers }) => {
    const fields = isRecord(body) ? body : {};
    const verified = service.challenges.verified(fields.challengeId);
    if (!verified.ok) return verified.refusal;
    // The address may have got its account since the code was verified, for instance by the same
    // form sent twice. This keeps one account to an address.
    if (accountOf(service.store.data, verified.identifier)) return refuse(409, "WRONG_STEP");
    const { firstName, password } = fields;
    // Only a real true counts, so the string "true" is refused. Consent to marketing isn't
    // required.
    const agreed =
      isRecord(fields.consents) && fields.consents.terms === true && fields.ageConfirmed === true;
    if (typeof firstName !== "string" || !firstName.trim() || !fields.country || !agreed) {
      return refuse(422, "FIELDS_MISSING");
    }
    const needs = passwordNeeds(password);
    if (needs) return refuse(422, "PASSWORD_RULE", { needs });
    // From here on nothing is refused, so a failed check leaves no half-made account in the store.
    const account = newAccount(`acc_${randomUUID()}`, verified.identifier);
    account.password = storeSecret(String(password));
    const profile = newProfile({
      id: `prf_${randomUUID()}`,
      name: firstName.trim(),
      kind: "adult",
      avatarColour: "tile-lapis",
    });
    account.profiles.push(profile);
    service.store.data.accounts.push(account);
    return ok({ profile: profileView(profile), session: service.sessions.open(account, headers) });
  },
});
