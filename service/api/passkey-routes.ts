import { randomUUID } from "node:crypto";
import { brand } from "vyx-common/brand/pandovira";
import { isRecord } from "vyx-common/models/values";
import { noContent, ok, refuse, withSession } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { newToken } from "../state/secret";
import { configDocument } from "./status-routes";

/** Knows a credential by its id alone: enough to walk through the screens, never to guard an account. */
export function passkeyRoutes(service: Service): Routes {
  const purposes = new Map<string, "sign-in" | "register">();
  return {
    "POST /v1/auth/passkey/options": ({ body }) => {
      if (!configDocument(service).toggles.passkeys) return refuse(403, "FEATURE_OFF");
      const challengeId = `pky_${randomUUID()}`;
      purposes.set(challengeId, isRecord(body) && body.purpose === "register" ? "register" : "sign-in");
      return ok({ challengeId, options: { challenge: newToken(), rp: { name: brand.name.en } } });
    },

    "POST /v1/auth/passkey/verify": ({ body, headers }) => {
      const { challengeId, credential } = isRecord(body) ? body : {};
      const purpose = purposes.get(String(challengeId));
      purposes.delete(String(challengeId));
      const id = isRecord(credential) && typeof credential.id === "string" ? credential.id : null;
      if (!purpose || !id) return refuse(422, "PASSKEY_INVALID");
      if (purpose === "register") {
        const caller = service.sessions.callerOf(headers);
        if (caller.kind !== "signed-in") return refuse(401, "AUTH_REQUIRED");
        caller.account.passkeys.push(id);
        return noContent();
      }
      const account = service.store.data.accounts.find(({ passkeys }) => passkeys.includes(id));
      return account
        ? withSession(noContent(), service.sessions.open(account, headers))
        : refuse(422, "PASSKEY_INVALID");
    },
  };
}
