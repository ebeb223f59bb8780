import type { ArtworkCache } from "../content";

type Bytes = Parameters<ArtworkCache["put"]>[1];

export interface MemoryArtworkCache extends ArtworkCache {
  readonly files: ReadonlyMap<string, Bytes>;
  fail(on: boolean): void;
}

export function createMemoryArtworkCache(seed: Readonly<Record<string, Bytes>> = {}): MemoryArtworkCache {
  const files = new Map(Object.entries(seed));
  let failing = false;
  return {
    files,
    has: async (name) => files.has(name),
    async put(name, content) {
      if (failing) throw new Error("artwork cache unavailable");
      files.set(name, content);
    },
    path: (name) => `memory://artwork/${name}`,
    fail(on) {
      failing = on;
    },
  };
}
