import { isRecord } from "vyx-common/models/values";

export const LINK_DIRECTIONS = ["up", "down", "start", "end"] as const;
export type LinkDirection = (typeof LINK_DIRECTIONS)[number];

export interface FocusDeclaration<Target extends string = string> {
  order: readonly Target[];
  /** Has focus when the screen opens. */
  initial: Target;
  /** Index of an initial target that is one of several items. */
  initialIndex?: number;
  /** From a target to another one, or to an item of it as in "colour.0". */
  links?: Readonly<Partial<Record<Target, Readonly<Partial<Record<LinkDirection, string>>>>>>;
}

export interface LinkTarget {
  id: string;
  index?: number;
}

const PASCAL_CASE = /^[A-Z][A-Za-z0-9]*$/;
const CAMEL_CASE = /^[a-z][A-Za-z0-9]*$/;
const LINK = /^([a-z][A-Za-z0-9]*)(?:\.(\d+))?$/;

export function parseLink(link: unknown): LinkTarget | null {
  const [, id, index] = (typeof link === "string" && LINK.exec(link)) || [];
  if (id === undefined) return null;
  return index === undefined ? { id } : { id, index: Number(index) };
}

const isDirection = (key: string): boolean => LINK_DIRECTIONS.some((direction) => direction === key);

function orderProblem(screen: string, order: unknown): string | null {
  if (!Array.isArray(order) || order.length === 0) return `${screen} declares no focus order`;
  const seen = new Set<unknown>();
  for (const target of order) {
    if (typeof target !== "string" || !CAMEL_CASE.test(target)) {
      return `${screen}: focus target "${String(target)}" must be camelCase`;
    }
    if (seen.has(target)) return `${screen}: focus target "${target}" is declared twice`;
    seen.add(target);
  }
  return null;
}

function linkProblem(screen: string, order: readonly string[], from: string, links: unknown): string | null {
  if (!order.includes(from)) return `${screen}: link from "${from}", which is not in its focus order`;
  if (!isRecord(links)) return `${screen}: links of "${from}" must be an object`;
  for (const [direction, link] of Object.entries(links)) {
    const name = `${screen}: link "${from}" ${direction}`;
    if (!isDirection(direction)) return `${name}: not a direction (up, down, start, end)`;
    const to = parseLink(link);
    if (!to || !order.includes(to.id)) {
      return `${name} goes to "${String(link)}", which is not in its focus order`;
    }
    if (to.id === from) return `${name} goes to itself`;
  }
  return null;
}

/** The first thing wrong with a declaration. */
export function focusOrderProblem(screen: string, declaration: FocusDeclaration): string | null {
  if (!PASCAL_CASE.test(screen)) return `screen name "${screen}" must be PascalCase`;
  const { order, initial, initialIndex = 0, links = {} } = declaration;
  const problem = orderProblem(screen, order);
  if (problem) return problem;
  if (typeof initial !== "string" || !initial) return `${screen} declares no initial focus`;
  if (!order.includes(initial)) return `${screen}: initial focus "${initial}" is not in its focus order`;
  if (!Number.isInteger(initialIndex) || initialIndex < 0) {
    return `${screen}: initialIndex must be a whole number`;
  }
  if (!isRecord(links)) return `${screen}: links must be an object`;
  for (const [from, itsLinks] of Object.entries(links)) {
    const found = linkProblem(screen, order, from, itsLinks);
    if (found) return found;
  }
  return null;
}
