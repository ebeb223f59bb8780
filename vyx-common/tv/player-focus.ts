import { TRANSPORT, type TransportId } from "./player-steps";
import { chipFor, menuChips, menuEntry, type TrackMenu } from "./player-track-menu";
import { moveAlong } from "./reading-direction";
import type { RemoteAction } from "./remote-action";

const isChipKey = (focus: string) => focus.includes(".");
const isTransport = (focus: string, order: readonly TransportId[]): focus is TransportId =>
  order.some((id) => id === focus);

/** The control that has focus, or "playPause" when it has gone. */
export function validFocus(
  menu: TrackMenu,
  focus: string,
  order: readonly TransportId[] = TRANSPORT,
): string {
  const isThere = isChipKey(focus) ? chipFor(menu, focus) !== undefined : isTransport(focus, order);
  return isThere ? focus : "playPause";
}

/** The button that a left or right key leads to. The row runs from left to right in every language. */
export function transportMove(
  id: string,
  action: RemoteAction,
  order: readonly TransportId[] = TRANSPORT,
): TransportId | undefined {
  const index = moveAlong(order.length, order.indexOf(id as TransportId), action, "ltr");
  return index === null ? undefined : order[index];
}

/** Where a key leads among the transport buttons and the track chips under them. */
export function trackMove(
  focus: string,
  action: RemoteAction,
  menu: TrackMenu,
  rtl = false,
  order: readonly TransportId[] = TRANSPORT,
): string | undefined {
  if (!isChipKey(focus)) {
    return action === "focusDown" ? menuEntry(menu)?.key : transportMove(focus, action, order);
  }
  const chips = menuChips(menu);
  const index = chips.findIndex(({ key }) => key === focus);
  if (index < 0 || action === "focusUp") return "playPause";
  const next = moveAlong(chips.length, index, action, rtl ? "rtl" : "ltr");
  return next === null ? undefined : chips[next]?.key;
}
