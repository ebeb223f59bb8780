import { type AudienceScreen, audienceScreenRule } from "vyx-common/models/content";
import { isAudienceScreen, screenFitsProfile } from "vyx-common/models/home";
import {
  anything,
  isRecord,
  type JsonRecord,
  map,
  number,
  record,
  type ValueOf,
} from "vyx-common/models/values";
import { type ContentBundle, contentBundle } from "./content-bundle";

export { contentBundle } from "./content-bundle";

/** What an over-the-air update brought for each language; both documents are as the service sent them. */
export const updatedContentRule = map(
  record({ contentVersion: number, config: map(anything), home: audienceScreenRule }),
);
export type UpdatedContent = ValueOf<typeof updatedContentRule>;

type Profile = Parameters<typeof screenFitsProfile>[1];
type Policy = Parameters<typeof screenFitsProfile>[2];

export interface HeldChoice {
  screen: AudienceScreen;
  source: "updated" | "bundle" | "stored";
  /** The profile that the stored copy was fetched for. */
  fetchedFor?: string;
}

interface HeldSources {
  lang: string;
  /** The copy in the start-up cache. */
  stored: unknown;
  /** Takes the place of the installed update, also when it is undefined. */
  updated?: UpdatedContent;
  /** Takes the place of the built-in bundle, also when it is undefined. */
  bundle?: ContentBundle;
}

export interface HeldHomeOptions extends HeldSources {
  profile: Profile;
  policy: Policy;
}

let installed: UpdatedContent | undefined;

export function setUpdatedContent(content: UpdatedContent): void {
  installed = content;
}

export const heldUpdate = (): UpdatedContent | undefined => installed;

/** A bundle that is marked as a placeholder counts as none. */
export const usableBundle = (
  bundle: ContentBundle | null | undefined = contentBundle,
): ContentBundle | undefined => (bundle && !bundle.manifest.fixture ? bundle : undefined);

interface Versioned {
  contentVersion?: unknown;
  lang?: unknown;
}

const versionOf = ({ contentVersion }: Versioned) =>
  typeof contentVersion === "number" && Number.isFinite(contentVersion) ? contentVersion : -1;

/** The viewer's language first, then the higher version; on equal versions the second. */
export function pickHeld<Held extends Versioned>(
  first: Held | undefined,
  second: Held | undefined,
  lang?: string,
): Held | undefined {
  const suits = (held: Held | undefined) =>
    held !== undefined && (lang === undefined || typeof held.lang !== "string" || held.lang === lang);
  if (suits(first) !== suits(second)) return suits(first) ? first : second;
  if (!first || !second) return first ?? second;
  return versionOf(first) > versionOf(second) ? first : second;
}

function sourcesOf(options: HeldSources) {
  const { lang } = options;
  const updated = "updated" in options ? options.updated : installed;
  const bundle = usableBundle("bundle" in options ? (options.bundle ?? null) : contentBundle);
  return { updated: updated?.[lang], bundled: bundle?.content[lang] };
}

/** The home to show before the service has responded. */
export function heldHome(options: HeldHomeOptions): HeldChoice | undefined {
  const { profile, policy, lang, stored } = options;
  const { updated, bundled } = sourcesOf(options);

  const candidate = (screen: unknown, source: HeldChoice["source"], fetchedFor?: string) => {
    if (!isAudienceScreen(screen) || !screenFitsProfile(screen, profile, policy, fetchedFor))
      return undefined;
    const choice: HeldChoice = { screen, source, ...(fetchedFor !== undefined && { fetchedFor }) };
    return { choice, contentVersion: screen.contentVersion, lang: screen.lang };
  };

  const cachedFor = (stored as { cachedFor?: string } | null | undefined)?.cachedFor;
  const newest = pickHeld(candidate(updated?.home, "updated"), candidate(stored, "stored", cachedFor), lang);
  return pickHeld(candidate(bundled?.home, "bundle"), newest, lang)?.choice;
}

/** The configuration to start from, whatever its language. The caller normalises it. */
export function heldConfig(options: HeldSources): JsonRecord | undefined {
  const { updated, bundled } = sourcesOf(options);
  const newest = pickHeld(updated?.config, isRecord(options.stored) ? options.stored : undefined);
  return pickHeld(bundled?.config, newest);
}
