import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { notFound, refuse } from "../http/answer";
import { readBody, send } from "../http/exchange";
import type { createRouter } from "../http/router";

const LOOPBACK = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

/** Serves "/control/…" to this machine alone, outside the log and the rules; the rest goes on to the service. */
export function createControlExchange(
  route: ReturnType<typeof createRouter>,
  next: RequestListener,
): RequestListener {
  async function control(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url ?? "/", "http://service");
    const method = request.method ?? "GET";
    const match = route(method, url.pathname);
    if (!match) return send(response, notFound());
    const { handler, params } = match;
    const { headers } = request;
    const call = {
      method,
      path: url.pathname,
      query: url.searchParams,
      params,
      headers,
      body: await readBody(request),
    };
    send(response, await handler(call));
  }

  return (request, response) => {
    if (!request.url?.startsWith("/control/")) return next(request, response);
    if (!LOOPBACK.test(request.socket.remoteAddress ?? ""))
      return send(response, refuse(403, "LOOPBACK_ONLY"));
    control(request, response).catch((error) => {
      console.error(`${request.method} ${request.url}`, error);
      response.destroy();
    });
  };
}
