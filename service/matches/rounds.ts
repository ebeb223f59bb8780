import type { LocalText } from "vyx-common/models/content";

interface Team {
  code: string;
  name: LocalText;
}

const team = (code: string, en: string, ar: string): Team => ({ code, name: { en, ar } });

const falcons = team("CRF", "Creek Falcons", "صقور الخور");
const pearls = team("PRL", "Pearl Divers", "غوّاصو اللؤلؤ");
const dunes = team("DUN", "Dune Runners", "عدّاؤو الكثبان");
const harbour = team("HRB", "Harbour City", "مدينة الميناء");
const shamal = team("SHM", "Shamal United", "اتحاد الشمال");
const oasis = team("OAS", "Oasis Wanderers", "جوّالو الواحة");
const saffron = team("SAF", "Saffron Athletic", "الزعفران الرياضي");
const lighthouse = team("LGT", "Lighthouse Town", "بلدة المنارة");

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
