/*
 * Renews a session by its refresh token and ends it on sign-out. Both routes read the token from
 * the body in the same way.
 */
import { isRecord } from "vyx-common/models/values";
import { noContent, ok, refuse, withSession } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";

/**
 * A missing body or token becomes an empty string, so sessions is always given a string.
 */
const refreshTokenOf = (body: unknown) => (isRecord(body) ? String(body.refreshToken ?? "") : "");

export const tokenRoutes = ({ sessions }: Service): Routes => ({
  "POST /v1/auth/refresh": ({ body }) => {
    const session = sessions.renew(refreshTokenOf(body));
    return session ? ok({ session }) : refuse(401, "AUTH_REQUIRED");
  },

  "POST /v1/auth/logout": ({ body }) => {
    // The result isn't looked at, so the answer is the same whether or not the token belonged to a
    // session.
    sessions.endByRefreshToken(refreshTokenOf(body));
    return withSession(noContent(), { ended: true });
  },
});
