import type { Viewer } from "./content-reads";
import type { ContentRelease, LocalText, PersonalRowName } from "./release";
import type { PersonalRow } from "./screen-records";

/** What a response is built from. */
export interface ReadContext {
  release: ContentRelease;
  viewer: Viewer;
  /** Milliseconds. */
  now: number;
  /** Gives the viewer's own rows; a release has none. */
  personal?(row: PersonalRowName, viewer: Viewer): (PersonalRow & { rowKey: string }) | undefined;
  /** Replaces the URLs that the release names. */
  image?(artId: string, variant: string, slot: string): string | undefined;
}

export const localised = ({ viewer }: ReadContext, text: LocalText | undefined): string =>
  text?.[viewer.lang] ?? "";

/** Leaves out the members without a value, as responses do with what the release doesn't have. */
export const present = <T extends object>(members: T): Partial<T> =>
  Object.fromEntries(Object.entries(members).filter(([, value]) => value !== undefined)) as Partial<T>;
