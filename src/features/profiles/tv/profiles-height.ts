import { avatarReach } from "../../../tv/focus-reach";
import { textHeight } from "../../../tv/text-estimate";
import { type PinPanelTexts, pinPanelLayout, pinPanelSize } from "./pin-panel-layout";
import { profilesLayout, ringClear, type Window } from "./profiles-layout";

// Not in use on the screen: only tests ask whether every text fits the window.

interface TilesTexts {
  title: string;
  /** A kids profile is among the tiles. */
  kids?: boolean;
}

interface ProfilesTexts extends TilesTexts {
  helper: string;
  note: string;
  error?: string;
}

const textWidth = (window: Window) => window.width - 2 * profilesLayout(window).frame.x;

/** From the top of the screen to the title's end. */
function headHeight(window: Window, title: string): number {
  const { top, header, headerGap, h1 } = profilesLayout(window);
  return top + header + headerGap + textHeight(title, h1, textWidth(window));
}

function tilesHeight(window: Window, kids = false): number {
  const { avatar, nameClear, name, nameGap, kidsBadge } = profilesLayout(window);
  return avatar + nameClear + name.lineHeight + (kids ? nameGap + kidsBadge : 0);
}

/** The height of who's watching with these texts. */
export function profilesHeight(window: Window, { title, helper, kids, note, error }: ProfilesTexts): number {
  const layout = profilesLayout(window);
  const { textGap, sectionGap } = layout;
  const lines = (text: string) => textHeight(text, layout.helper, textWidth(window));
  return (
    headHeight(window, title) +
    textGap +
    lines(helper) +
    sectionGap +
    ringClear(sectionGap, avatarReach(layout.avatar)) +
    tilesHeight(window, kids) +
    sectionGap +
    lines(note) +
    (error ? textGap + lines(error) : 0) +
    layout.bottom
  );
}

/** The same while the PIN panel is open. */
export function profilesPinHeight(
  window: Window,
  { title, kids, panel }: TilesTexts & { panel: PinPanelTexts },
): number {
  const { avatar, pinGap, bottom } = profilesLayout(window);
  const reach = Math.max(avatarReach(avatar), pinPanelLayout(window).ringOuter);
  return (
    headHeight(window, title) +
    pinGap +
    ringClear(pinGap, reach) +
    tilesHeight(window, kids) +
    pinGap +
    pinPanelSize(window, panel).height +
    bottom
  );
}
