/** By the names of their environment variables. */
export type BuildSettings = Readonly<Record<string, string | undefined>>;

/** With what every build has. */
export interface CheckedSettings extends BuildSettings {
  readonly APP_ENV: string;
  readonly BFF_BASE_URL: string;
  readonly CONTENT_BASE_URL: string;
}

export function buildSettings(variables?: BuildSettings, args?: readonly string[]): CheckedSettings;
export function recordSettings(): void;
