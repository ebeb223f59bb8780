// A release as large as the catalogue of a country, its texts mixed from the words of the sample catalogue.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { tsImport } from "tsx/esm/api";
import { GENERATED } from "./steps.mjs";

const PEOPLE = 2000;
const EPISODES_OF_A_SERIES = 4;

const wordsOf = (texts, language) => [...new Set(texts.flatMap((text) => text[language].split(/\s+/)))];

export async function largeRelease(titleCount) {
  const { seeded } = await tsImport("../content/random.ts", import.meta.url);
  const { foldText } = await tsImport("../vyx-common/models/search/index.ts", import.meta.url);
  const release = JSON.parse(readFileSync(join(GENERATED, "content", "release.json"), "utf8"));
  const random = seeded("large release");
  const pick = (items) => items[Math.floor(random() * items.length)];

  const samples = Object.values(release.titles);
  const texts = samples.flatMap(({ name, tag, syn }) => [name, tag, syn].filter(Boolean));
  const words = { en: wordsOf(texts, "en"), ar: wordsOf(texts, "ar") };
  const phrase = (language, length) => Array.from({ length }, () => pick(words[language])).join(" ");
  const text = (length) => ({ en: phrase("en", length), ar: phrase("ar", length) });
  const aliases = ({ en, ar }) => ({ en: foldText(en).split(" "), ar: foldText(ar).split(" ") });
  const table = (length, entry) => Object.fromEntries(Array.from({ length }, (_, at) => entry(at)));

  const people = table(PEOPLE, (at) => [`person-${at}`, { name: text(2), roles: ["cast"] }]);
  const genres = Object.keys(release.genres);
  const titles = table(titleCount, (at) => {
    const own = { name: text(1 + (at % 4)), tag: text(6), syn: text(35), year: 1960 + (at % 66) };
    const cast = Array.from({ length: 6 }, () => `person-${Math.floor(random() * PEOPLE)}`);
    return [`title-${at}`, { ...pick(samples), ...own, genres: [pick(genres), pick(genres)], people: cast }];
  });
  const series = Object.keys(titles).filter((id) => titles[id].kind === "series");
  const episodeIds = (id) => Array.from({ length: EPISODES_OF_A_SERIES }, (_, at) => `${id}-${at + 1}`);
  return {
    ...release,
    titles,
    people,
    series: Object.fromEntries(
      series.map((id) => [id, { seasons: [{ id, num: 1, name: text(2), eps: episodeIds(id) }] }]),
    ),
    episodes: Object.fromEntries(
      series.flatMap((id) =>
        episodeIds(id).map((episode, at) => [
          episode,
          { series: id, season: 1, num: at + 1, name: text(3), sec: 1800 },
        ]),
      ),
    ),
    search: {
      ...release.search,
      titles: Object.fromEntries(Object.entries(titles).map(([id, { name }]) => [id, aliases(name)])),
      people: Object.fromEntries(Object.entries(people).map(([id, { name }]) => [id, aliases(name)])),
    },
  };
}
