import { brand } from "vyx-common/brand/pandovira";
import type { BrandFormat } from "vyx-common/i18n";

export const TIME_ZONE = brand.timeZone;
export const CURRENCY = brand.currency;

/** What the times of programmes and matches are formatted for. */
export const FORMAT: BrandFormat = {
  timeZone: TIME_ZONE,
  currency: CURRENCY,
  territory: brand.territory.code,
};

/** What a channel's short name leaves out. */
export const CHANNEL_PREFIXES: readonly string[] = [brand.name.en, brand.name.ar];
