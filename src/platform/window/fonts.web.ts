import type { FontSource } from "./fonts";

export type { FontSource };

/** The bundler gives a browser the address of each file. */
async function loadFace([name, address]: [string, FontSource]) {
  const face = new FontFace(name, `url(${JSON.stringify(address)})`);
  document.fonts.add(face);
  await face.load();
}

/** Settles once every face can be drawn; fails when one can't be loaded. */
export async function loadFonts(faces: Readonly<Record<string, FontSource>>): Promise<void> {
  await Promise.all(Object.entries(faces).map(loadFace));
}
