import { isRecord } from "vyx-common/models/values";

export interface AnswerRule {
  /** Any method when absent. */
  method?: string;
  /** The path without its query; "*" stands for any run of characters. */
  path: string;
  /** Sent in place of the service's own response; 0 breaks the connection off. Without it the own one is sent. */
  status?: number;
  headers?: Record<string, string>;
  /** A text goes out as it is, anything else as JSON. */
  body?: unknown;
  delayMs?: number;
  /** Sends the response once the rules change. */
  held?: boolean;
  /** Takes the request and never responds. */
  silent?: boolean;
  /** How many requests the rule applies to before it is spent. */
  times?: number;
}

function matches(rule: AnswerRule, method: string, path: string): boolean {
  if (rule.method && rule.method.toUpperCase() !== method) return false;
  const literals = rule.path.split("*").map((text) => text.replace(/[\\^$.|?+()[\]{}]/g, "\\$&"));
  return new RegExp(`^${literals.join(".*")}$`).test(path);
}

export function isAnswerRule(value: unknown): value is AnswerRule {
  return isRecord(value) && typeof value.path === "string";
}

export function createAnswerRules() {
  let rules: AnswerRule[] = [];
  const waiting: (() => void)[] = [];
  return {
    set(next: readonly AnswerRule[]) {
      rules = next.map((rule) => ({ ...rule }));
      for (const goOn of waiting.splice(0)) goOn();
    },
    /** Resolves when other rules take the place of these. */
    changed: () => new Promise<void>((goOn) => void waiting.push(goOn)),
    /** The first rule for the request, counted as used. */
    take(method: string, path: string): AnswerRule | null {
      const rule = rules.find((candidate) => candidate.times !== 0 && matches(candidate, method, path));
      if (!rule) return null;
      if (rule.times !== undefined) rule.times -= 1;
      return rule;
    },
  };
}

export type AnswerRules = ReturnType<typeof createAnswerRules>;
