import { isTV } from "../../platform/device";
import { tokens } from "../../ui/theme/tokens";
import { TV_EDGE } from "../../ui/tv/tv-frame";

/** Room between the window and the cards. */
export const pageEdge = () => (isTV() ? TV_EDGE : { x: tokens.space[4], y: 0 });
