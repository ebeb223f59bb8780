import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { setTimeout as wait } from "node:timers/promises";
import type { AnswerRule, AnswerRules } from "../control/answer-rules";
import type { LoggedRequest, RequestLog } from "../control/request-log";
import { type Answer, notFound, refuse } from "./answer";
import { CROSS_ORIGIN_HEADERS, preflightHeaders } from "./cross-origin";
import type { Call, createRouter } from "./router";

const MAX_BODY_BYTES = 4_000_000;

export async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size > MAX_BODY_BYTES) throw new Error("request body too large");
    chunks.push(chunk);
  }
  if (size === 0) return undefined;
  const text = Buffer.concat(chunks).toString();
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export function send(response: ServerResponse, answer: Answer) {
  const { json, raw } = answer;
  const body = json === undefined ? raw : JSON.stringify(json);
  response.writeHead(answer.status, {
    ...(json === undefined ? {} : { "content-type": "application/json; charset=utf-8" }),
    ...(body === undefined ? {} : { "content-length": Buffer.byteLength(body) }),
    ...answer.headers,
  });
  response.end(body);
}

function ruledAnswer(rule: AnswerRule, status: number): Answer {
  return typeof rule.body === "string" ? { status, raw: rule.body } : { status, json: rule.body };
}

export interface ExchangeOptions {
  route: ReturnType<typeof createRouter>;
  log: RequestLog;
  rules: AnswerRules;
  now: () => number;
  /** Called after every request that reached the service's own handlers. */
  answered?: () => void;
}

/** Logs each request, applies the test rules, and sends the response of the rule or the handler. */
export function createExchange({ route, log, rules, now, answered }: ExchangeOptions): RequestListener {
  async function answerOf(call: Call): Promise<Answer> {
    const match = route(call.method, call.path);
    if (!match) return notFound();
    try {
      return await match.handler({ ...call, params: match.params });
    } catch (error) {
      console.error(`${call.method} ${call.path}`, error);
      return refuse(500, "INTERNAL");
    } finally {
      answered?.();
    }
  }

  async function exchange(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url ?? "/", "http://service");
    const call: Call = {
      method: request.method ?? "GET",
      path: url.pathname,
      params: {},
      query: url.searchParams,
      headers: request.headers,
      body: await readBody(request),
    };
    const entry: LoggedRequest = {
      at: new Date(now()).toISOString(),
      method: call.method,
      path: call.path,
      query: Object.fromEntries(call.query),
      headers: call.headers,
      body: call.body,
      status: null,
    };
    log.add(entry);
    const rule = rules.take(call.method, call.path);
    const held = rule?.held && rules.changed();
    if (rule?.silent) return;
    // The delay stands for a slow way back: the late response holds what was true when the request arrived.
    const answer = rule?.status === undefined ? await answerOf(call) : ruledAnswer(rule, rule.status);
    if (rule?.delayMs) await wait(rule.delayMs, undefined, { ref: false });
    await held;
    if (answer.status === 0) {
      response.destroy();
      return;
    }
    entry.status = answer.status;
    const date = new Date(now()).toUTCString();
    send(response, {
      ...answer,
      headers: { date, ...CROSS_ORIGIN_HEADERS, ...answer.headers, ...rule?.headers },
    });
  }

  return (request, response) => {
    if (request.method === "OPTIONS") {
      response.writeHead(204, preflightHeaders(request.headers)).end();
      return;
    }
    exchange(request, response).catch(() => response.destroy());
  };
}
