import "vyx-common/brand/pandovira";
import { expect, it } from "vitest";
import { type Locale, translator } from "vyx-common/i18n";
import { titlePage } from "../../../../vyx-common/models/title/title.fixture";
import { tvTitleLayout } from "./title-layout";

const at = (...slots: string[]) =>
  Object.fromEntries(slots.map((slot) => [slot, { url: `/media/${slot}/1` }]));

it.each<[Locale, object, string | undefined, string | undefined]>([
  ["en", at("hero16x9", "heroTV", "heroTVAr"), "/media/heroTV/1", undefined],
  ["ar", at("hero16x9", "heroTV", "heroTVAr"), "/media/heroTVAr/1", undefined],
  ["ar", at("hero16x9", "heroTV"), "/media/heroTV/1", undefined],
  ["en", at("hero16x9", "heroTVAr", "poster2x3"), undefined, "/media/hero16x9/1"],
  ["en", at("poster2x3"), undefined, undefined],
])(
  "in %s, of the pictures %o the page shows the backdrop %s and the art %s",
  (locale, artwork, backdrop, art) => {
    const layout = tvTitleLayout(titlePage({ artwork }), { inList: false, locale, t: translator(locale) });
    expect([layout.backdrop?.url, layout.art?.url]).toEqual([backdrop, art]);
  },
);
