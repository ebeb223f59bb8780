import type { AudienceScreen, ContentRelease } from "vyx-common/models/content";
import type { JsonRecord } from "vyx-common/models/values";

/** A URI, or a handle of the application's packaged resources that the platform resolves to one. */
export type PackagedImage = string | number | { uri: string; width?: number; height?: number };

export interface BundledArt {
  sha256: string;
  asset: PackagedImage;
}

export interface BundleFile {
  file: string;
  sha256: string;
}

export interface BundleManifest {
  schema: 1;
  /** Marks a placeholder, which every reader treats as no bundle at all. */
  fixture: boolean;
  target: string;
  platform: string;
  contentVersion: number;
  builtAt: string;
  bundleHash: string;
  languages: readonly string[];
  /** Sections below the hero, by language. */
  rails: Readonly<Record<string, number>>;
  content: Readonly<Record<string, { config: BundleFile; home: BundleFile }>>;
  artwork: readonly (BundleFile & { url: string; version: string; bytes: number })[];
  bytes: number;
  release: {
    file: string;
    sha256: string;
    v: number;
    env: string;
    builtAt: string;
    /** The tag under which the content host serves the very release that the bundle holds. */
    etag: string;
    url: string;
    images: number;
    files: number;
    bytes: number;
    artwork: readonly (BundleFile & { slot: string; url: string; bytes: number })[];
  };
}

/** What a build carries, so that a first start without the network has a whole catalogue. */
export interface ContentBundle {
  manifest: BundleManifest;
  /** By language. */
  content: Readonly<Record<string, { config: JsonRecord; home: AudienceScreen }>>;
  /** Image URL of a built-in home screen to its packaged file. */
  artwork: Readonly<Record<string, PackagedImage>>;
  release?: {
    release: ContentRelease;
    /** By art slot key: art id, "/" and variant. */
    artwork: Readonly<Record<string, BundledArt>>;
  };
}
