import type { LocalText } from "vyx-common/models/content";
import type { Lettering } from "./lettering";
import type { ChannelMark } from "./logo";
import type { Scene } from "./scene";
import type { ArtRole, Variant } from "./variants";

interface Picture {
  /** Art id: the folder of its files. */
  id: string;
  alt: LocalText;
  variants: readonly Variant[];
}

export interface ScenePicture extends Picture {
  role: Exclude<ArtRole, "logo" | "titleLogo" | "logoAr">;
  scene: Scene;
  /** Pictures of one seed show one place. */
  seed: string;
  lettering?: Lettering;
  /** The picture stands behind this channel's logo. */
  channel?: ChannelMark;
}

export interface LogoPicture extends Picture {
  role: "logo";
  logo: ChannelMark;
}

export interface TitlePicture extends Picture {
  role: "titleLogo" | "logoAr";
  lettering: Lettering;
}

/** Everything that the look of a picture follows from. */
export type ArtJob = ScenePicture | LogoPicture | TitlePicture;
