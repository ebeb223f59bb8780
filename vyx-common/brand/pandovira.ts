import { brand } from "./brand";
import type { Brand, BrandProfile } from "./brand-profile";
import { type BrandData, installBrand } from "./installed-brand";
import { type StringTables, strings } from "./strings";
import { type DesignTokens, vyxCommonTokens } from "./tokens";

export { brand };

export function libraryProfile(brand: Brand): BrandProfile {
  const { iosBundleId, androidPackage, scheme, environments, ...profile } = brand;
  return profile;
}

export function brandData(brand: Brand, strings: StringTables, tokens: DesignTokens): BrandData {
  return { profile: libraryProfile(brand), strings, tokens };
}

installBrand(brandData(brand, strings, vyxCommonTokens));
