import type { LocalText } from "vyx-common/models/content";
import { flag } from "./flag";

interface Team {
  code: string;
  name: LocalText;
  /** The address of its image. */
  flag: string;
}

const team = (code: string, en: string, ar: string, image: string): Team => ({
  code,
  name: { en, ar },
  flag: image,
});

const sand = "#e8cf9a";
const sea = "#2f7f9e";
const night = "#1f2f55";
const leaf = "#3f8f5f";
const coral = "#d8614a";
const gold = "#e9b44c";
const white = "#f4efe6";

const falcons = team("CRF", "Creek Falcons", "صقور الخور", flag([night, sand, night], coral));
const pearls = team("PRL", "Pearl Divers", "غوّاصو اللؤلؤ", flag([sea, sea], white));
const dunes = team("DUN", "Dune Runners", "عدّاؤو الكثبان", flag([gold, coral], sand));
const harbour = team("HRB", "Harbour City", "مدينة الميناء", flag([white, sea, white], night));
const shamal = team("SHM", "Shamal United", "اتحاد الشمال", flag([white, night], gold));
const oasis = team("OAS", "Oasis Wanderers", "جوّالو الواحة", flag([leaf, sand, leaf], leaf));
const saffron = team("SAF", "Saffron Athletic", "الزعفران الرياضي", flag([coral, gold, coral], white));
const lighthouse = team("LGT", "Lighthouse Town", "بلدة المنارة", flag([coral, white], night));

export interface Pairing {
  group: "A" | "B";
  venue: LocalText;
  home: Team;
  away: Team;
}

const inA = (home: Team, away: Team): Pairing => ({
  group: "A",
  venue: { en: "Lantern Park", ar: "ملعب الفانوس" },
  home,
  away,
});
const inB = (home: Team, away: Team): Pairing => ({
  group: "B",
  venue: { en: "North Wind Arena", ar: "ساحة ريح الشمال" },
  home,
  away,
});

/** The matches of an evening, in the order of their kick-offs. After the last evening the cup starts again. */
export const ROUNDS: readonly (readonly Pairing[])[] = [
  [inA(falcons, pearls), inB(shamal, oasis)],
  [inA(dunes, harbour), inB(saffron, lighthouse)],
  [inA(falcons, dunes), inB(shamal, saffron)],
  [inA(pearls, harbour), inB(oasis, lighthouse)],
  [inA(harbour, falcons), inB(lighthouse, shamal)],
  [inA(pearls, dunes), inB(oasis, saffron)],
];
