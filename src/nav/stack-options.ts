import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import type { Presentation, RouteName } from "vyx-common/models/navigation";

const PLAYERS: ReadonlySet<RouteName> = new Set<RouteName>(["Player", "LivePlayer"]);

/** How a route comes and goes, where it differs from the stack's default. */
export function stackOptions(
  presentation: "card" | Presentation,
  tv: boolean,
  name: RouteName,
): NativeStackNavigationOptions | undefined {
  // A swipe along the player's timeline mustn't leave it.
  const base = !tv && PLAYERS.has(name) ? { gestureEnabled: false } : undefined;
  if (presentation === "card") return base;
  const animation = presentation === "modal" ? "slide_from_bottom" : "fade";
  return tv ? { animation } : { presentation, animation, ...base };
}
