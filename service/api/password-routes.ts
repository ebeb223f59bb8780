import { isRecord } from "vyx-common/models/values";
import { noContent, refuse, withSession } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { accountOf } from "../state/accounts";
import { isSecret, storeSecret } from "../state/secret";

const MIN_LENGTH = 8;

export function passwordNeeds(password: unknown): string | null {
  if (typeof password !== "string" || password.length < MIN_LENGTH) return "at least 8 characters";
  if (!/\p{L}/u.test(password)) return "a letter";
  return /\d/.test(password) ? null : "a number";
}

/** Both steps follow a code that was right. */
export const passwordRoutes = (service: Service): Routes => ({
  "POST /v1/auth/password": ({ body, headers }) => {
    const { challengeId, password } = isRecord(body) ? body : {};
    const verified = service.challenges.verified(challengeId);
    if (!verified.ok) return verified.refusal;
    const account = accountOf(service.store.data, verified.identifier);
    if (!account) return refuse(409, "WRONG_STEP");
    if (!account.password || !isSecret(account.password, String(password))) {
      return refuse(422, "PASSWORD_INVALID", { attemptsLeft: service.challenges.wrongPassword(challengeId) });
    }
    return withSession(noContent(), service.sessions.open(account, headers));
  },

  "POST /v1/auth/password/reset": ({ body, headers }) => {
    const { challengeId, password, signOutOtherDevices } = isRecord(body) ? body : {};
    const verified = service.challenges.verified(challengeId);
    if (!verified.ok) return verified.refusal;
    const account = accountOf(service.store.data, verified.identifier);
    if (!account) return refuse(409, "WRONG_STEP");
    const needs = passwordNeeds(password);
    if (needs) return refuse(422, "PASSWORD_RULE", { needs });
    account.password = storeSecret(String(password));
    if (signOutOtherDevices === true) account.sessions = [];
    return withSession(noContent(), service.sessions.open(account, headers));
  },
});
