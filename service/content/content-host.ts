import type { ContentRelease } from "vyx-common/models/content";
import { entityTag } from "../../content/bundle";
import { BUILT_MEDIA_HOST } from "../built-hosts";
import type { ConditionsHolder } from "../state/conditions";

export interface ReleaseDocument {
  release: ContentRelease;
  text: string;
  etag: string;
}

export interface ContentHost {
  current(): ReleaseDocument;
  version(): number;
}

/**
 * Publishes the generated release. Its addresses follow the media server's port, and its number the one that a test has
 * set; the entity tag stays that of the generated document as long as the number does.
 */
export function createContentHost(
  built: string,
  mediaHost: string,
  conditions: ConditionsHolder,
): ContentHost {
  const release: ContentRelease = JSON.parse(built.replaceAll(BUILT_MEDIA_HOST, mediaHost));
  let published: ReleaseDocument = { release, text: JSON.stringify(release), etag: entityTag(built) };
  const version = () => conditions.current.contentVersion ?? release.v;
  return {
    version,
    current() {
      if (published.release.v !== version()) {
        const moved = { ...release, v: version() };
        const text = JSON.stringify(moved);
        published = { release: moved, text, etag: entityTag(version() === release.v ? built : text) };
      }
      return published;
    },
  };
}
