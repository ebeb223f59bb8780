/*
 * Keeps pictures as files named by their lower-case digest, in a folder opened at first use. The
 * bytes are not hashed here, so callers must pass the digest that belongs to them.
 */
import type { ArtworkCache } from "vyx-common/models/content";
import { isTV } from "../../platform/device";
import { type Folder, openFolder } from "../../platform/storage/files";

const DIGEST = /^[0-9a-f]{64}$/;

function fileName(digest: string): string {
  const name = digest.toLowerCase();
  // Exactly 64 hexadecimal digits pass, so a name can't lead out of the folder.
  if (!DIGEST.test(name)) throw new Error(`not a sha256: ${digest}`);
  return name;
}

/** Keeps the release's pictures, each under the SHA-256 of its bytes. */
export function createArtworkCache(directory?: Folder): ArtworkCache {
  let opened = directory;
  const folder = () => {
    opened ??= openFolder(isTV() ? "cache" : "documents", "content-artwork");
    return opened;
  };
  return {
    async has(digest) {
      try {
        // An empty file counts as absent, and so does any error, even a malformed digest, for
        // which `put` and `path` fail instead.
        return (await folder().size(fileName(digest))) > 0;
      } catch {
        return false;
      }
    },
    put: async (digest, bytes) => folder().write(fileName(digest), bytes),
    path: (digest) => folder().uri(fileName(digest)),
  };
}
