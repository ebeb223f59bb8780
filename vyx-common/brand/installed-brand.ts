import type { BrandProfile } from "./brand-profile";
import type { StringTables } from "./strings";
import type { DesignTokens } from "./tokens";

export interface BrandData {
  profile: BrandProfile;
  strings: StringTables;
  tokens: DesignTokens;
}

export const BRAND_ENTRY = "brand";

const NO_BRAND =
  "vyx-common: no brand is installed. Import your brand's install module before any other entry of this library (the reference brand ships as its own entry of this package), or call `installBrand` from `/brand`.";

let installed: BrandData | undefined;

export function installBrand(data: BrandData): void {
  installed = data;
}

export function installedBrand(): BrandData | undefined {
  return installed;
}

function requireBrand(): BrandData {
  if (!installed) throw new Error(NO_BRAND);
  return installed;
}

export const brandProfile = (): BrandProfile => requireBrand().profile;
export const brandStrings = (): StringTables => requireBrand().strings;
export const brandTokens = (): DesignTokens => requireBrand().tokens;
