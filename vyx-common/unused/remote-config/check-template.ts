import {
  type EnvironmentName,
  entryForName,
  FIREBASE_ENVIRONMENTS,
  firebaseValueType,
  parameterName,
  REMOTE_CONFIG_CATALOGUE,
  type RemoteConfigEntry,
} from "../../models/remote-config/catalogue";

interface TemplateCheckOptions {
  readonly catalogue?: readonly RemoteConfigEntry[];
  readonly environments?: readonly EnvironmentName[];
  /** Parameters about to be added to the template. */
  readonly additions?: unknown;
}

export interface TemplateReport {
  readonly ok: boolean;
  readonly errors: readonly string[];
  readonly notes: readonly string[];
  /** Parameters that only the additions define. */
  readonly pending: readonly string[];
}

type Definition = Readonly<Record<string, unknown>>;

const recordOf = (value: unknown): Readonly<Record<string, unknown>> =>
  typeof value === "object" && value !== null ? (value as Record<string, unknown>) : {};

/** The parameters of a template by name; what is wrong with its form goes to `errors`. */
export function parametersOf(template: unknown, errors: string[], label: string): Map<string, Definition> {
  const found = new Map<string, Definition>();
  if (typeof template !== "object" || template === null) {
    errors.push(`${label}: not a JSON object`);
    return found;
  }
  const add = (parameters: unknown, from: string) => {
    for (const [name, definition] of Object.entries(recordOf(parameters))) {
      if (found.has(name)) errors.push(`${name}: defined more than once (${from})`);
      found.set(name, recordOf(definition));
    }
  };
  const { parameters, parameterGroups } = recordOf(template);
  add(parameters, "parameters");
  for (const [name, group] of Object.entries(recordOf(parameterGroups))) {
    add(recordOf(group).parameters, `group "${name}"`);
  }
  return found;
}

/** Compares a remote-configuration template with the catalogue. */
export function checkTemplate(
  template: unknown,
  {
    catalogue = REMOTE_CONFIG_CATALOGUE,
    environments = FIREBASE_ENVIRONMENTS,
    additions,
  }: TemplateCheckOptions = {},
): TemplateReport {
  const errors: string[] = [];
  const notes: string[] = [];
  const pending: string[] = [];

  const compare = (parameters: ReadonlyMap<string, Definition>, suffix: string) => {
    for (const [name, { valueType }] of parameters) {
      const entry = entryForName(name, catalogue)?.entry;
      const expected = entry && firebaseValueType(entry);
      if (!expected) {
        errors.push(`${name}: not in the catalogue (src/models/remote-config/catalogue)${suffix}`);
      } else if (valueType !== expected) {
        errors.push(`${name}: valueType ${String(valueType)}, the catalogue says ${expected}${suffix}`);
      }
    }
  };

  const defined = parametersOf(template, errors, "the template");
  compare(defined, "");

  if (additions !== undefined) {
    const added = parametersOf(additions, errors, "the additions");
    compare(added, " (additions)");
    for (const [name, definition] of added) {
      if (defined.has(name)) continue;
      defined.set(name, definition);
      pending.push(name);
    }
  }

  for (const entry of catalogue.filter(({ read }) => read)) {
    const expected = entry.perEnvironment
      ? environments.map((environment) => parameterName(entry, environment))
      : [entry.key];
    const missing = expected.filter((name) => !defined.has(name));
    if (entry.requiredInFirebase) {
      errors.push(...missing.map((name) => `${name}: the apps read it and the template lacks it`));
    } else if (missing.length > 0) {
      notes.push(`${missing.join(", ")}: read by the apps, not in Firebase yet (the built-in value is used)`);
    }
  }

  return { ok: errors.length === 0, errors, notes, pending };
}
