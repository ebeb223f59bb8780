import type { IncomingHttpHeaders } from "node:http";
import type { Answer } from "./answer";

export interface Call {
  method: string;
  path: string;
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** The parsed JSON body; the text itself when it is not JSON; undefined without one. */
  body: unknown;
}

export type Handler = (call: Call) => Answer | Promise<Answer>;

/** "METHOD /path/:parameter" to its handler. A last segment "*name" takes the rest of the path. */
export type Routes = Record<string, Handler>;

interface Route {
  method: string;
  segments: string[];
  handler: Handler;
}

export interface Match {
  handler: Handler;
  params: Record<string, string>;
}

function decoded(segment: string): string | null {
  try {
    return decodeURIComponent(segment);
  } catch {
    return null;
  }
}

function paramsOf(route: Route, path: string[]): Record<string, string> | null {
  const takesRest = route.segments.at(-1)?.startsWith("*");
  if (takesRest ? path.length < route.segments.length : path.length !== route.segments.length) return null;
  const params: Record<string, string> = {};
  for (const [index, segment] of route.segments.entries()) {
    if (segment.startsWith("*")) {
      const rest = decoded(path.slice(index).join("/"));
      return rest === null ? null : { ...params, [segment.slice(1)]: rest };
    }
    const given = decoded(path[index] ?? "");
    if (given === null) return null;
    if (segment.startsWith(":")) params[segment.slice(1)] = given;
    else if (segment !== given) return null;
  }
  return params;
}

/** Routes are tried in order, so a fixed path stands before the one with a parameter in its place. */
export function createRouter(...tables: Routes[]): (method: string, path: string) => Match | null {
  const routes = tables.flatMap((table) =>
    Object.entries(table).map(([key, handler]): Route => {
      const [method = "", path = ""] = key.split(" ");
      return { method, segments: path.split("/"), handler };
    }),
  );
  return (method, path) => {
    const segments = path.split("/");
    for (const route of routes) {
      if (route.method !== method) continue;
      const params = paramsOf(route, segments);
      if (params) return { handler: route.handler, params };
    }
    return null;
  };
}
