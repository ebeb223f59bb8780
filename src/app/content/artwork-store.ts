import type { Timers } from "vyx-common/models/ports";
import { isTV } from "../../platform/device";
import { type Folder, openFolder } from "../../platform/storage/files";
import { timers } from "../../platform/timers";

export const DOWNLOAD_TIMEOUT_MS = 30_000;

/** The pictures that over-the-air updates keep on the device. */
export interface ArtStore {
  uri(name: string): string;
  /** Whether there is such a file with anything in it. */
  has(name: string): Promise<boolean>;
  names(): Promise<string[]>;
  download(url: string, name: string, timeoutMs?: number): Promise<void>;
  /** Takes the place of a file named `to`. */
  rename(from: string, to: string): Promise<void>;
  /** Never fails. */
  remove(name: string): Promise<void>;
}

export function fileArtStore(directory: Folder, clock: Pick<Timers, "after"> = timers): ArtStore {
  async function has(name: string) {
    try {
      return (await directory.size(name)) > 0;
    } catch {
      return false;
    }
  }

  return {
    uri: directory.uri,
    has,
    names: directory.names,
    async download(url, name, timeoutMs = DOWNLOAD_TIMEOUT_MS) {
      let cancelTimer = () => {};
      const timeout = new Promise<never>((_, reject) => {
        cancelTimer = clock.after(timeoutMs, () => reject(new Error(`download timed out: ${url}`)));
      });
      try {
        await Promise.race([directory.download(url, name), timeout]);
      } finally {
        cancelTimer();
      }
      if (!(await has(name))) throw new Error(`download is empty: ${url}`);
    },
    rename: directory.rename,
    async remove(name) {
      try {
        await directory.remove(name);
      } catch {
        // The next sweep finds it again.
      }
    },
  };
}

let store: ArtStore | undefined;

/** The one of this process. */
export function artStore(): ArtStore {
  store ??= fileArtStore(openFolder(isTV() ? "cache" : "documents", "held-artwork"));
  return store;
}
