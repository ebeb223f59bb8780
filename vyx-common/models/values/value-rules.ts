import { isRecord, type JsonRecord } from "./is-record";

export const MAX_ERRORS = 100;

/** Where a visit to a document stands, and what it has found. */
export interface Visit {
  /** Field names, map keys and list positions, from the root to the value in hand. */
  path: (string | number)[];
  errors: string[];
  /** Null stands for an absent field, as services write it. */
  isNullAbsent?: boolean;
}

/** Declares what a JSON value holds. The type of the value follows from it: `ValueOf<typeof rule>`. */
export interface Rule<Value = unknown> {
  /** Reports all that is wrong and returns what is of use all the same, or undefined for nothing. */
  read(value: unknown, visit: Visit): Value | undefined;
  /** Reports the same, stopping between the entries of large maps so that other work can come in between. */
  steps?(value: unknown, visit: Visit): Generator<void, void>;
  /** Default for a record without such a field. */
  absent?: Value;
}

type SteppedRule<Value> = Rule<Value> & Required<Pick<Rule<Value>, "steps">>;
type RuleWithDefault<Value = unknown> = Rule<Value> & { absent: Value };

export type ValueOf<R> = R extends Rule<infer Value> ? Value : never;

const pathText = (path: Visit["path"]) =>
  path.reduce<string>((text, part) => {
    if (typeof part === "number") return `${text}[${part}]`;
    return text === "" ? part : `${text}.${part}`;
  }, "");

const isFull = (visit: Visit) => visit.errors.length >= MAX_ERRORS;

/** Notes an error about the value in hand, or about one of its fields. */
export function report(visit: Visit, message: string, field?: string): undefined {
  if (isFull(visit)) return;
  const path = field === undefined ? visit.path : [...visit.path, field];
  visit.errors.push(`${pathText(path)}: ${message}`);
}

function readPart<Value>(part: string | number, rule: Rule<Value>, value: unknown, visit: Visit) {
  visit.path.push(part);
  const read = rule.read(value, visit);
  visit.path.pop();
  return read;
}

export function plain<Value>(accepts: (value: unknown) => boolean, message: string): Rule<Value> {
  return { read: (value, visit) => (accepts(value) ? (value as Value) : report(visit, message)) };
}

export const anything = plain<unknown>(() => true, "");
export const text = plain<string>((value) => typeof value === "string", "expected a string");
export const number = plain<number>(Number.isFinite, "expected a number");
export const moment = plain<string>(
  (value) => typeof value === "string" && !Number.isNaN(Date.parse(value)),
  "expected a date-time",
);
export const flag = plain<boolean>((value) => typeof value === "boolean", "expected true or false");

export const matching = (pattern: RegExp, message: string) =>
  plain<string>((value) => typeof value === "string" && pattern.test(value), message);

/** A word that only a newer service knows counts as `newer`, if that is given. */
export const oneOf = <const Word extends string>(
  words: readonly Word[],
  newer?: NoInfer<Word>,
): Rule<Word> => ({
  read: (value, visit) =>
    words.find((word) => word === value) ??
    (typeof value === "string" ? newer : undefined) ??
    report(visit, `expected one of ${words.join(", ")}`),
});

export function wholeNumber(min = -Number.MAX_SAFE_INTEGER, max = Number.MAX_SAFE_INTEGER): Rule<number> {
  let bounds = "";
  if (max < Number.MAX_SAFE_INTEGER) bounds = ` from ${min} to ${max}`;
  else if (min > -Number.MAX_SAFE_INTEGER) bounds = ` of at least ${min}`;
  return plain(
    (value) => typeof value === "number" && Number.isInteger(value) && value >= min && value <= max,
    `expected a whole number${bounds}`,
  );
}

export const numberBetween = (min: number, max: number) =>
  plain<number>(
    (value) => typeof value === "number" && value >= min && value <= max,
    `expected a number from ${min} to ${max}`,
  );

/** Gives an optional field a default for when it is absent or invalid. */
export const orElse = <Value>(rule: Rule<Value>, absent: NoInfer<Value>): RuleWithDefault<Value> => ({
  ...rule,
  absent,
});

export const orNull = <Value>(rule: Rule<Value>) => orElse<Value | null>(rule, null);

/** Refuses all of a value for any error in it: where half of it would do more harm than none. */
export const whole = <Value>(rule: Rule<Value>): Rule<Value> => ({
  read(value, visit) {
    const errors: string[] = [];
    const read = rule.read(value, { ...visit, errors });
    visit.errors.push(...errors);
    return errors.length > 0 ? undefined : read;
  },
});

/** Keeps errors in a value from counting against the `whole` that it is part of. */
export const harmless = <Value>(rule: Rule<Value>): Rule<Value> => ({
  read: (value, visit) => rule.read(value, { ...visit, errors: [] }),
});

type Fields = Readonly<Record<string, Rule>>;

type RecordOf<Needed extends Fields, Optional extends Fields> = {
  [Name in keyof Needed]: ValueOf<Needed[Name]>;
} & {
  [Name in keyof Optional as Optional[Name] extends RuleWithDefault ? Name : never]: ValueOf<Optional[Name]>;
} & {
  [Name in keyof Optional as Optional[Name] extends RuleWithDefault ? never : Name]?: ValueOf<Optional[Name]>;
};

interface Field {
  name: string;
  rule: Rule;
  isNeeded: boolean;
}

function readField({ name, rule, isNeeded }: Field, value: unknown, visit: Visit): unknown {
  if (value === undefined || (value === null && !isNeeded && visit.isNullAbsent)) {
    return isNeeded ? report(visit, "missing", name) : rule.absent;
  }
  const read = readPart(name, rule, value, visit);
  return read === undefined ? rule.absent : read;
}

/**
 * Damage to a needed field makes the record useless; a damaged optional one counts as absent. Fields that the rule
 * doesn't name are left as they are.
 */
export function record<Needed extends Fields, Optional extends Fields = Record<never, never>>(
  needed: Needed,
  optional?: Optional,
): SteppedRule<RecordOf<Needed, Optional>> {
  const fieldsOf = (rules: Fields, isNeeded: boolean): Field[] =>
    Object.entries(rules).map(([name, rule]) => ({ name, rule, isNeeded }));
  const fields = [...fieldsOf(needed, true), ...fieldsOf(optional ?? {}, false)];
  return {
    read(value, visit) {
      if (!isRecord(value)) return report(visit, "expected an object");
      let read = value;
      let isUsable = true;
      for (const field of fields) {
        const { name, isNeeded } = field;
        const part = readField(field, value[name], visit);
        if (part === undefined && isNeeded) isUsable = false;
        else if (part !== value[name]) read = { ...read, [name]: part };
      }
      return isUsable ? (read as RecordOf<Needed, Optional>) : undefined;
    },
    *steps(value, visit) {
      if (!isRecord(value)) return report(visit, "expected an object");
      for (const field of fields) {
        const { name, rule } = field;
        if (!rule.steps || value[name] === undefined) {
          readField(field, value[name], visit);
          continue;
        }
        visit.path.push(name);
        yield* rule.steps(value[name], visit);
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

export const list = <Value>(entry: Rule<Value>, bounds: Bounds = {}): Rule<readonly Value[]> => ({
  read(value, visit) {
    if (!Array.isArray(value)) return report(visit, "expected a list");
    checkCount(value.length, bounds, visit);
    let kept: Value[] | undefined;
    for (let i = 0; i < value.length; i++) {
      const read = readPart(i, entry, value[i], visit);
      if (read !== value[i]) kept ??= value.slice(0, i);
      if (read !== undefined) kept?.push(read);
    }
    return kept ?? value;
  },
});

const ENTRIES_PER_STEP = 50;

/** `isKey` refuses keys; without it, any key will do. */
export function map<Value>(
  entry: Rule<Value>,
  bounds: Bounds = {},
  isKey?: (key: string) => boolean,
): SteppedRule<Readonly<Record<string, Value>>> {
  function checkKeys(value: JsonRecord, visit: Visit): readonly string[] {
    const keys = Object.keys(value);
    if (isKey) {
      for (const key of keys) if (!isKey(key)) report(visit, "the key is not an id", key);
    }
    checkCount(keys.length, bounds, visit);
    return keys;
  }
  return {
    read(value, visit) {
      if (!isRecord(value)) return report(visit, "expected a map");
      const read = checkKeys(value, visit).map(
        (key) => [key, readPart(key, entry, value[key], visit)] as const,
      );
      if (read.every(([key, part]) => part === value[key])) return value as Readonly<Record<string, Value>>;
      return Object.fromEntries(read.filter((pair): pair is [string, Value] => pair[1] !== undefined));
    },
    *steps(value, visit) {
      if (!isRecord(value)) return report(visit, "expected a map");
      for (const [i, key] of checkKeys(value, visit).entries()) {
        if (isFull(visit)) return;
        readPart(key, entry, value[key], visit);
        if (i % ENTRIES_PER_STEP === 0) yield;
      }
    },
  };
}

/** Records of several kinds, told apart by their field `kind`. */
export const byKind = <Kinds extends Fields>(kinds: Kinds): Rule<ValueOf<Kinds[keyof Kinds]>> => ({
  read(value, visit) {
    const { kind } = isRecord(value) ? value : {};
    const rule = typeof kind === "string" && Object.hasOwn(kinds, kind) ? kinds[kind] : undefined;
    return rule ? (rule.read(value, visit) as ValueOf<Kinds[keyof Kinds]>) : report(visit, "unknown kind");
  },
});

/** Applies one rule, then another to its result. */
export const both = <One, Other>(one: Rule<One>, other: Rule<Other>): Rule<One & Other> => ({
  read(value, visit) {
    const read = one.read(value, visit);
    return read === undefined ? undefined : (other.read(read, visit) as (One & Other) | undefined);
  },
});

/** Returns the valid parts of a value from the service or the cache; undefined if there are none. */
export const readValue = <Value>(
  rule: Rule<Value>,
  value: unknown,
  errors: string[] = [],
): Value | undefined => rule.read(value, { path: [], errors, isNullAbsent: true });
