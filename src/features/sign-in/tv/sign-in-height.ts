import { safeFrame } from "vyx-common/tv";
import { FOCUS_REACH } from "../../../tv/focus-reach";
import { buttonWidth, textHeight } from "../../../tv/text-estimate";
import { controlHeight, type TypeBox, tvFieldSize, tvSizeBox, tvTypeBox } from "../../../tv/tv-size";
import { brandHeaderHeight } from "../../../ui/brand/tv-brand-header-size";
import { SIGNIN_LAYOUT } from "./sign-in-layout";

// Not in use on the screen: only tests ask whether every text fits the window.

interface Window {
  width: number;
  height: number;
}

export interface StartStepTexts {
  title: string;
  lede: string;
  error?: string;
  /** There is a choice between an address and a number. */
  modes?: boolean;
  fieldError?: string;
  privacy?: boolean;
}

export interface CodeStepTexts {
  title: string;
  lede: string;
  status?: string;
  /** The code can be typed. */
  field?: boolean;
  error?: string;
  /** The labels of the buttons. */
  actions: readonly string[];
}

const { sectionGap, textGap, columnGap, buttonGap, wordmark, h1 } = SIGNIN_LAYOUT;

export const signinType = (window: Window): Record<"h1" | "body" | "label", TypeBox> => ({
  h1: tvSizeBox(h1.size, h1.line, window),
  body: tvTypeBox("tv_body", window),
  label: tvTypeBox("tv_label", window),
});

export const headerBox = (window: Window): number => brandHeaderHeight(window, wordmark);

const sum = (heights: readonly (number | false | "" | undefined)[]): number =>
  heights.reduce<number>((total, height) => total + (height || 0), 0);

/** The height of the first step of signing in with these texts. */
export function startStepHeight(window: Window, texts: StartStepTexts): number {
  const { title, lede, error, modes, fieldError, privacy } = texts;
  const { x, y } = safeFrame(window);
  const type = signinType(window);
  const column = (window.width - 2 * x - columnGap) / 2;
  const control = controlHeight(window);
  const { labelGap } = tvFieldSize(window);
  const label = type.label.lineHeight;
  const left = sum([
    textHeight(title, type.h1, column),
    textGap + textHeight(lede, type.body, column),
    error && textGap + textHeight(error, type.body, column),
  ]);
  const right = sum([
    modes && control + sectionGap,
    label + labelGap + control,
    fieldError && labelGap + label,
    sectionGap + control,
    privacy && sectionGap + control,
  ]);
  return y + headerBox(window) + sectionGap + Math.max(left, right) + FOCUS_REACH + y;
}

function actionsHeight(labels: readonly string[], width: number, window: Window): number {
  if (labels.length === 0) return 0;
  const row =
    sum(labels.map((label) => buttonWidth(label, window))) + buttonGap * Math.max(0, labels.length - 1);
  // Labels wrap inside buttons that had to shrink.
  return controlHeight(window) + (row > width ? tvTypeBox("tv_label", window).lineHeight : 0);
}

/** The height of the step that takes the code, with these texts. */
export function codeStepHeight(window: Window, texts: CodeStepTexts): number {
  const { title, lede, status, field, error, actions } = texts;
  const { x, y } = safeFrame(window);
  const type = signinType(window);
  const width = window.width - 2 * x;
  const { labelGap } = tvFieldSize(window);
  const label = type.label.lineHeight;
  const fieldHeight = field
    ? sum([sectionGap + label + labelGap + controlHeight(window), error && labelGap + label, textGap + label])
    : sum([error && textGap + textHeight(error, type.body, width)]);
  return sum([
    y + textHeight(title, type.h1, width),
    textGap + textHeight(lede, type.body, width),
    status && textGap + textHeight(status, type.body, width),
    fieldHeight,
    sectionGap + actionsHeight(actions, width, window),
    FOCUS_REACH + y,
  ]);
}

/** Where the buttons of a row that begins at 0 have their middle. */
export function actionCentres(labels: readonly string[], window: Window): number[] {
  let start = 0;
  return labels.map((label) => {
    const width = buttonWidth(label, window);
    const centre = start + width / 2;
    start += width + buttonGap;
    return centre;
  });
}
