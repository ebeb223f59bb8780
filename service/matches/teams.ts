import type { LocalText } from "vyx-common/models/content";

interface Team {
  code: string;
  name: LocalText;
}

interface Group {
  name: string;
  venue: LocalText;
  teams: readonly Team[];
}

export interface Pairing {
  group: Group;
  home: Team;
  away: Team;
}

const team = (code: string, en: string, ar: string): Team => ({ code, name: { en, ar } });

const GROUPS: readonly Group[] = [
  {
    name: "A",
    venue: { en: "Lantern Park", ar: "ملعب الفانوس" },
    teams: [
      team("CRF", "Creek Falcons", "صقور الخور"),
      team("PRL", "Pearl Divers", "غوّاصو اللؤلؤ"),
      team("DUN", "Dune Runners", "عدّاؤو الكثبان"),
      team("HRB", "Harbour City", "مدينة الميناء"),
    ],
  },
  {
    name: "B",
    venue: { en: "North Wind Arena", ar: "ساحة ريح الشمال" },
    teams: [
      team("SHM", "Shamal United", "اتحاد الشمال"),
      team("OAS", "Oasis Wanderers", "جوّالو الواحة"),
      team("SAB", "Saffron Athletic", "الزعفران الرياضي"),
      team("LGT", "Lighthouse Town", "بلدة المنارة"),
    ],
  },
];

/** Every team at home to every other of its group. */
export const PAIRINGS: readonly Pairing[] = GROUPS.flatMap((group) =>
  group.teams.flatMap((home) =>
    group.teams.filter((away) => away !== home).map((away) => ({ group, home, away })),
  ),
);
