import type { ArtSlots, ById, ContentRelease, ReleaseSlide, SectionItemKind } from "./release";

const TABLE_OF = {
  title: "titles",
  episode: "episodes",
  genre: "genres",
  channel: "channels",
  short: "shorts",
} as const satisfies Record<SectionItemKind, keyof ContentRelease>;

const ILLUSTRATED = ["titles", "episodes", "channels", "genres", "shorts"] as const;
const SLIDE_IMAGES = ["image", "imageWide", "logo"] as const;

type Report = (path: string, message: string) => void;

/** Reports every section item, slide and art slot that names a record the release lacks. */
export function checkReferences(release: ContentRelease, report: Report) {
  for (const _ of referenceSteps(release, report));
}

const RECORDS_PER_STEP = 200;

/** `checkReferences` with stops in between, at which other work can run. */
export function* referenceSteps(release: ContentRelease, report: Report): Generator<void, void> {
  const { titles, art } = release;

  const checkSlides = (path: string, slides: readonly ReleaseSlide[] = []) => {
    for (const [k, slide] of slides.entries()) {
      if (!Object.hasOwn(titles, slide.titleId))
        report(`${path}[${k}].titleId`, `no title "${slide.titleId}"`);
      for (const field of SLIDE_IMAGES) {
        const artId = slide[field];
        if (artId !== undefined && !Object.hasOwn(art, artId)) {
          report(`${path}[${k}].${field}`, `no image "${artId}"`);
        }
      }
    }
  };

  for (const [key, sections] of Object.entries(release.screens)) {
    for (const [i, section] of sections.entries()) {
      if (section.personal !== undefined) continue;
      const path = `screens.${key}[${i}]`;
      const table = release[TABLE_OF[section.of]];
      for (const [j, id] of section.items.entries()) {
        if (!Object.hasOwn(table, id)) report(`${path}.items[${j}]`, `no ${section.of} "${id}"`);
      }
      checkSlides(`${path}.slides`, section.slides);
      checkSlides(`${path}.slidesAr`, section.slidesAr);
    }
  }

  for (const table of ILLUSTRATED) {
    const records: ById<{ art?: ArtSlots }> = release[table];
    for (const [i, id] of Object.keys(records).entries()) {
      if (i % RECORDS_PER_STEP === 0) yield;
      const slots = records[id]?.art;
      for (const slot in slots) {
        const artId = slots[slot];
        if (artId !== undefined && !Object.hasOwn(art, artId)) {
          report(`${table}.${id}.art.${slot}`, `no image "${artId}"`);
        }
      }
    }
  }
}
