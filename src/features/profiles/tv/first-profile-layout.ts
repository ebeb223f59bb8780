import { safeFrame } from "vyx-common/tv";
import { FOCUS_REACH } from "../../../tv/focus-reach";
import { textHeight } from "../../../tv/text-estimate";
import { controlHeight, tvFieldSize, tvTypeBox } from "../../../tv/tv-size";
import { tokens } from "../../../ui/theme/tokens";
import { SIGNIN_LAYOUT } from "../../sign-in";
import { profilesLayout, type Window } from "./profiles-layout";

const { columnGap, sectionGap, textGap, labelGap, control } = SIGNIN_LAYOUT;

/** In layout units, the same at every window size. */
export const FIRST_PROFILE_LAYOUT = {
  columnGap,
  sectionGap,
  textGap,
  labelGap,
  swatch: control,
  swatchGap: tokens.space[4],
  swatchSelected: 4,
  control,
} as const;

const COLOURS = 5;

export function firstProfileColumns(window: Window) {
  const frame = safeFrame(window);
  return { frame, column: (window.width - 2 * frame.x - columnGap) / 2 };
}

export const swatchRowWidth = (): number =>
  COLOURS * FIRST_PROFILE_LAYOUT.swatch + (COLOURS - 1) * FIRST_PROFILE_LAYOUT.swatchGap;

interface FirstProfileTexts {
  title: string;
  lede: string;
  error?: string;
  nameError?: string;
}

/** The height of the screen that names the first profile, with these texts. */
export function firstProfileHeight(window: Window, texts: FirstProfileTexts): number {
  const { title, lede, error, nameError } = texts;
  const { frame, column } = firstProfileColumns(window);
  const body = tvTypeBox("tv_body", window);
  const label = tvTypeBox("tv_label", window);
  const fieldGap = tvFieldSize(window).labelGap;
  const height = controlHeight(window);
  const left =
    textHeight(title, tvTypeBox("tv_title", window), column) +
    textGap +
    textHeight(lede, body, column) +
    (error ? textGap + textHeight(error, body, column) : 0) +
    sectionGap +
    profilesLayout(window).avatar;
  const nameField =
    label.lineHeight + fieldGap + height + (nameError ? fieldGap + textHeight(nameError, label, column) : 0);
  const swatches = label.lineHeight + labelGap + FIRST_PROFILE_LAYOUT.swatch;
  const right = nameField + sectionGap + swatches + sectionGap + height;
  return frame.y + Math.max(left, right) + FOCUS_REACH + frame.y;
}
