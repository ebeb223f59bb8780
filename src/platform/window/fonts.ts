import { type FontSource, loadAsync } from "expo-font";

export type { FontSource };

/** Settles once every face can be drawn; fails when one can't be loaded. */
export const loadFonts = (faces: Readonly<Record<string, FontSource>>): Promise<void> =>
  loadAsync({ ...faces });
