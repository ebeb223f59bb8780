import type { Locale, TextKey } from "./strings";

/** The part of a brand that the library reads. */
export interface BrandProfile {
  id: string;
  name: Readonly<Record<Locale, string>>;
  /** The first is the default. */
  languages: readonly Locale[];
  territory: { code: string; nameKey: TextKey };
  timeZone: string;
  currency: string;
  /** In the order in which phone sign-in offers them; the first is the default. */
  dialCodes: readonly string[];
  cardSizes: { landscapePhone: number };
  copperRole: string;
  defaultToggles: Readonly<Record<string, boolean>>;
  legal: { terms: string; privacy: string; help: string };
}

export interface BrandEnvironment {
  bffBaseUrl: string;
  mediaOrigins: readonly string[];
  contentBaseUrl?: string;
  /** Hosts that remotely configured base URLs may point to. */
  allowedHosts?: { api: readonly string[]; content: readonly string[] };
}

export type BrandEnvironmentName = "local" | "dev" | "test" | "pre" | "prod";

/** Everything that differs between brands. */
export interface Brand extends BrandProfile {
  iosBundleId: string;
  androidPackage: string;
  scheme: string;
  environments: Readonly<Record<BrandEnvironmentName, BrandEnvironment>>;
}
