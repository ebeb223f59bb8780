import type { EdgeInsets } from "react-native-safe-area-context";
import { isTV } from "../../platform/device";
import { tokens } from "../../ui/theme/tokens";
import { TV_EDGE } from "../../ui/tv/tv-frame";

const { space } = tokens;

const WIDEST = 720;

/** Keeps a page's content off the edges of the screen, and its lines short enough to read. */
export function pagePadding({ top, bottom, left, right }: EdgeInsets) {
  const edge = isTV() ? TV_EDGE : { x: space[4], y: space[4] };
  return {
    width: "100%",
    maxWidth: WIDEST + 2 * edge.x,
    alignSelf: "center",
    paddingTop: top + edge.y,
    paddingBottom: bottom + edge.y,
    paddingLeft: left + edge.x,
    paddingRight: right + edge.x,
  } as const;
}
