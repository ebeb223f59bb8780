/** By the names of their environment variables. */
export type BuildSettings = Readonly<Record<string, string | undefined>>;

export function buildSettings(variables?: BuildSettings, args?: readonly string[]): BuildSettings;
export function recordSettings(): void;
