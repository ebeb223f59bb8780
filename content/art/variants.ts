export interface Size {
  w: number;
  h: number;
}

const EVERYWHERE = {
  "16x9-1280": { w: 1280, h: 720 },
  "16x9-640": { w: 640, h: 360 },
  "2x3-480": { w: 480, h: 720 },
  "1x1-240": { w: 240, h: 240 },
  "9x16-720": { w: 720, h: 1280 },
} as const satisfies Record<string, Size>;

const TELEVISION = {
  "16x9-3840": { w: 3840, h: 2160 },
  "16x9-1920": { w: 1920, h: 1080 },
} as const satisfies Record<string, Size>;

const PHONE = {
  "5x6-1200": { w: 1200, h: 1440 },
  "5x6-600": { w: 600, h: 720 },
} as const satisfies Record<string, Size>;

/** A title written as its artwork has it, on nothing. */
const LETTERS = { "logo-900": { w: 900, h: 190 } } as const satisfies Record<string, Size>;

export const VARIANTS = { ...EVERYWHERE, ...TELEVISION, ...PHONE, ...LETTERS };
export type Variant = keyof typeof VARIANTS;

const names = (sizes: Partial<typeof VARIANTS>) => Object.keys(sizes) as Variant[];

/** What a picture is for: it decides the framing, the lettering and the sizes that are kept. */
export type ArtRole =
  | "hero16x9"
  | "poster2x3"
  | "heroMobile"
  | "heroTV"
  | "heroTVAr"
  | "still16x9"
  | "logo"
  | "channel"
  | "genre"
  | "titleLogo"
  | "logoAr";

export function variantsOf(role: ArtRole): readonly Variant[] {
  if (role === "titleLogo" || role === "logoAr") return names(LETTERS);
  if (role === "heroTV" || role === "heroTVAr") return names({ ...EVERYWHERE, ...TELEVISION });
  if (role === "heroMobile") return names({ ...EVERYWHERE, ...PHONE });
  return names(EVERYWHERE);
}

/** The sizes in which a picture is shown, for titles that no build carries. */
export function shownVariantsOf(role: ArtRole): readonly Variant[] {
  if (role === "heroTV" || role === "heroTVAr") return ["16x9-1920"];
  if (role === "heroMobile") return ["5x6-1200"];
  if (role === "poster2x3") return ["2x3-480"];
  return role === "hero16x9" ? ["16x9-1280", "1x1-240", "9x16-720"] : variantsOf(role);
}
