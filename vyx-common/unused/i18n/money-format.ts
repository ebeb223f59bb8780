import type { Locale } from "../../brand";
import { type BrandFormat, brandFormat, latinDigits, localeTag } from "../../i18n/brand-format";

const NO_BREAK_SPACES = /[\u00a0\u202f]/g;

export function formatCurrency(
  amount: number,
  locale: Locale,
  format: BrandFormat = brandFormat(),
  currency: string = format.currency,
): string {
  const money = new Intl.NumberFormat(localeTag(locale, format.territory), { style: "currency", currency });
  return latinDigits(money.format(amount)).replace(NO_BREAK_SPACES, " ");
}
