import type { ProgrammeState } from "vyx-common/models/live";
import type { Palette } from "../../ui/theme/tokens";

/** The fill of a programme in the guide. */
export const STATE_FILLS: Readonly<Record<ProgrammeState, keyof Palette>> = {
  now: "brandSoft",
  past: "surface",
  later: "raised",
};
