import { isRecord } from "vyx-common/models/values";
import { meView } from "../api/account-views";
import { type Answer, noContent, notFound, ok, refuse } from "../http/answer";
import { CROSS_ORIGIN_HEADERS } from "../http/cross-origin";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { accountOf } from "../state/accounts";
import { type AnswerRules, isAnswerRule } from "./answer-rules";
import type { RequestLog } from "./request-log";

const invalid = (message: string): Answer => refuse(400, "INVALID", { message });

export interface Controls {
  service: () => Service;
  log: RequestLog;
  rules: AnswerRules;
  reset(): void;
}

export const controlRoutes = ({ service, log, rules, reset }: Controls): Routes => ({
  "POST /control/reset": () => {
    reset();
    return noContent();
  },

  "GET /control/requests": () => ok(log.list()),
  "DELETE /control/requests": () => {
    log.clear();
    return noContent();
  },

  "PUT /control/answers": ({ body }) => {
    if (!Array.isArray(body) || !body.every(isAnswerRule))
      return invalid("A list of rules, each with a path");
    rules.set(body);
    return noContent();
  },

  "GET /control/state": () => ok(service().conditions.current),
  "PATCH /control/state": ({ body }) => {
    if (!isRecord(body)) return invalid("A record of state");
    const problem = service().conditions.patch(body);
    return problem ? invalid(problem) : ok(service().conditions.current);
  },

  /** Gives the tokens and the account to the caller or, with `handOver`, to the next device that requests "/v1/me". */
  "POST /control/sign-in": ({ body, headers }) => {
    const { identifier, profileId = null, handOver } = isRecord(body) ? body : {};
    const { store, sessions, handover } = service();
    const account = accountOf(store.data, String(identifier));
    if (!account) return notFound();
    const profile = account.profiles.find(({ id }) => id === profileId) ?? null;
    if (profileId !== null && !profile) return notFound();
    const activeProfile = profile?.id ?? null;
    if (!handOver) {
      return ok({ ...sessions.open(account, headers, activeProfile), me: meView(account, profile) });
    }
    handover.offer(account, activeProfile);
    return noContent();
  },

  "DELETE /control/access-tokens": () => {
    service().sessions.revokeAccessTokens();
    return noContent();
  },
  "DELETE /control/refresh-tokens": () => {
    service().sessions.revokeRefreshTokens();
    return noContent();
  },

  "GET /control/codes": () => ({
    status: 200,
    headers: { ...CROSS_ORIGIN_HEADERS, "content-type": "text/plain; charset=utf-8" },
    raw: service().challenges.codeLog(),
  }),
});
