import type { ArtVariant, ContentRelease, ReleaseTitle } from "./release";

export const both = (en: string, ar = `ع ${en}`) => ({ en, ar });

export const artVariant = (url: string, sha256 = "ab".repeat(32)): ArtVariant => ({
  url,
  sha256,
  w: 1280,
  h: 720,
  bytes: 1000,
});

export const film = (name: string, more: Partial<ReleaseTitle> = {}): ReleaseTitle => ({
  kind: "film",
  name: both(name),
  rating: "12",
  mat: 2,
  kids: false,
  genres: [],
  art: {},
  restricted: false,
  ...more,
});

export const emptyRelease = (more: Partial<ContentRelease> = {}): ContentRelease => ({
  schema: 1,
  v: 7,
  env: "local",
  builtAt: "2026-01-01T00:00:00Z",
  titles: {},
  series: {},
  episodes: {},
  channels: {},
  people: {},
  genres: {},
  shorts: {},
  screens: {},
  guide: { tz: "Asia/Dubai", from: "2026-03-01T00:00:00Z", to: "2026-03-08T00:00:00Z", channels: {} },
  art: {},
  search: { titles: {}, people: {}, genres: {} },
  ...more,
});
