import type { FocusTargetProps } from "../../../tv/focus-order";
import type { HomeFocusTarget } from "./home-focus-target";
import type { ViewCallback } from "./rail-controller";

export type HeaderTarget = Extract<
  HomeFocusTarget["target"],
  "livePill" | "heroPlay" | "heroMyList" | "heroSecondary"
>;

/** Props of a control in the header. */
export interface HeaderControl {
  target: FocusTargetProps;
  ref: ViewCallback;
  onFocus(): void;
}

export type HeaderControls = Readonly<Record<HeaderTarget, HeaderControl>>;
