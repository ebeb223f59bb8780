import { isRecord, type JsonRecord } from "../values";

export const MAX_RELEASE_ERRORS = 100;

/** Where a visit to a document stands, and what it has found. */
export interface Visit {
  /** Field names, map keys and list positions, from the root to the value in hand. */
  path: (string | number)[];
  errors: string[];
}

export interface Rule {
  check(value: unknown, visit: Visit): void;
  /** Checks the same, stopping between the entries of large maps so that other work can come in between. */
  steps?(value: unknown, visit: Visit): Generator<void, void>;
}

type SteppedRule = Required<Rule>;

const pathText = (path: Visit["path"]) =>
  path.reduce<string>((text, part) => {
    if (typeof part === "number") return `${text}[${part}]`;
    return text === "" ? part : `${text}.${part}`;
  }, "");

const isFull = (visit: Visit) => visit.errors.length >= MAX_RELEASE_ERRORS;

/** Notes an error about the value in hand, or about one of its fields. */
export function report(visit: Visit, message: string, field?: string) {
  if (isFull(visit)) return;
  const path = field === undefined ? visit.path : [...visit.path, field];
  visit.errors.push(`${pathText(path)}: ${message}`);
}

function checkPart(part: string | number, rule: Rule, value: unknown, visit: Visit) {
  visit.path.push(part);
  rule.check(value, visit);
  visit.path.pop();
}

export function plain(accepts: (value: unknown) => boolean, message: string): Rule {
  return {
    check(value, visit) {
      if (!accepts(value)) report(visit, message);
    },
  };
}

const missing = plain(() => false, "missing");

export const matching = (pattern: RegExp, message: string) =>
  plain((value) => typeof value === "string" && pattern.test(value), message);

export const oneOf = (words: readonly string[]) =>
  plain((value) => typeof value === "string" && words.includes(value), `expected one of ${words.join(", ")}`);

export function wholeNumber(min = -Number.MAX_SAFE_INTEGER, max = Number.MAX_SAFE_INTEGER): Rule {
  let bounds = "";
  if (max < Number.MAX_SAFE_INTEGER) bounds = ` from ${min} to ${max}`;
  else if (min > -Number.MAX_SAFE_INTEGER) bounds = ` of at least ${min}`;
  return plain(
    (value) => typeof value === "number" && Number.isInteger(value) && value >= min && value <= max,
    `expected a whole number${bounds}`,
  );
}

export const numberBetween = (min: number, max: number) =>
  plain(
    (value) => typeof value === "number" && value >= min && value <= max,
    `expected a number from ${min} to ${max}`,
  );

type Fields = Readonly<Record<string, Rule>>;

export function record(required: Fields, optional: Fields = {}): SteppedRule {
  const fields = [
    ...Object.entries(required).map(([name, rule]) => ({ name, rule, whenAbsent: missing })),
    ...Object.entries(optional).map(([name, rule]) => ({ name, rule, whenAbsent: undefined })),
  ];
  return {
    check(value, visit) {
      if (!isRecord(value)) return report(visit, "expected an object");
      for (const { name, rule, whenAbsent } of fields) {
        const field = value[name];
        const applied = field === undefined ? whenAbsent : rule;
        if (applied) checkPart(name, applied, field, visit);
      }
    },
    *steps(value, visit) {
      if (!isRecord(value)) return report(visit, "expected an object");
      for (const { name, rule, whenAbsent } of fields) {
        const field = value[name];
        const applied = field === undefined ? whenAbsent : rule;
        if (!applied?.steps) {
          if (applied) checkPart(name, applied, field, visit);
          continue;
        }
        visit.path.push(name);
        yield* applied.steps(field, visit);
        visit.path.pop();
      }
    },
  };
}

interface Bounds {
  min?: number;
  max?: number;
}

function checkCount(count: number, { min = 0, max = Number.POSITIVE_INFINITY }: Bounds, visit: Visit) {
  if (count < min) report(visit, `expected at least ${min} entries`);
  if (count > max) report(visit, `expected at most ${max} entries`);
}

export function list(entry: Rule, bounds: Bounds = {}): Rule {
  return {
    check(value, visit) {
      if (!Array.isArray(value)) return report(visit, "expected a list");
      checkCount(value.length, bounds, visit);
      for (let i = 0; i < value.length && !isFull(visit); i++) checkPart(i, entry, value[i], visit);
    },
  };
}

const ENTRIES_PER_STEP = 50;

/** `isKey` refuses keys; without it, any key will do. */
export function map(entry: Rule, bounds: Bounds = {}, isKey?: (key: string) => boolean): SteppedRule {
  function keysOf(value: unknown, visit: Visit): readonly string[] {
    if (!isRecord(value)) {
      report(visit, "expected a map");
      return [];
    }
    const keys = Object.keys(value);
    if (isKey) {
      for (const key of keys) if (!isKey(key)) report(visit, "the key is not an id", key);
    }
    checkCount(keys.length, bounds, visit);
    return keys;
  }
  return {
    check(value, visit) {
      for (const key of keysOf(value, visit)) {
        if (isFull(visit)) return;
        checkPart(key, entry, (value as JsonRecord)[key], visit);
      }
    },
    *steps(value, visit) {
      for (const [i, key] of keysOf(value, visit).entries()) {
        if (isFull(visit)) return;
        checkPart(key, entry, (value as JsonRecord)[key], visit);
        if (i % ENTRIES_PER_STEP === 0) yield;
      }
    },
  };
}
