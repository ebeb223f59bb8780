import { STACK_ROUTES } from "../../models/navigation/routes";
import { TABS } from "../../models/navigation/tabs";

export interface ParsedPath {
  /** A route, a tab, or "NotFound". */
  name: string;
  params: Readonly<Record<string, string>>;
  query: Readonly<Record<string, string>>;
}

const LINKABLE = [...TABS, ...STACK_ROUTES.filter(({ name }) => name !== "Tabs" && name !== "NotFound")].map(
  ({ name, path }) => ({ name, segments: segmentsOf(path) }),
);

function segmentsOf(path: string): string[] {
  return path.split("/").filter((segment) => segment !== "");
}

function decoded(text: string): string | undefined {
  try {
    return decodeURIComponent(text);
  } catch {
    return undefined;
  }
}

function queryOf(text: string): Record<string, string> {
  const pairs: [string, string][] = [];
  for (const pair of text.split("&")) {
    const [name = "", ...rest] = pair.split("=");
    const [key, value] = [decoded(name), decoded(rest.join("="))];
    if (key && value !== undefined) pairs.push([key, value]);
  }
  return Object.fromEntries(pairs);
}

/** The parameters that make `pattern` the requested path, or nothing when it is another path. */
function matched(pattern: readonly string[], asked: readonly string[]): Record<string, string> | undefined {
  if (pattern.length !== asked.length) return undefined;
  const params: [string, string][] = [];
  for (const [index, segment] of pattern.entries()) {
    const given = asked[index] ?? "";
    if (!segment.startsWith(":")) {
      if (segment !== given) return undefined;
      continue;
    }
    const value = decoded(given);
    if (!value) return undefined;
    params.push([segment.slice(1), value]);
  }
  return Object.fromEntries(params);
}

/** Reads a path inside the application. */
export function parsePath(path: string): ParsedPath {
  const [address = ""] = path.split("#", 1);
  const [place = "", ...rest] = address.split("?");
  const query = queryOf(rest.join("?"));
  const asked = segmentsOf(place);
  for (const { name, segments } of LINKABLE) {
    const params = matched(segments, asked);
    if (params) return { name, params, query };
  }
  return { name: "NotFound", params: {}, query };
}
