import type { ComponentType } from "react";
import { useActiveProfile } from "../app/session/session-provider";

/** Remounts a screen for each viewer: whatever it has read or remembers belongs to the previous one. */
export const perViewer = (Screen: ComponentType): ComponentType =>
  function ViewerScreen() {
    return <Screen key={useActiveProfile()?.id ?? "guest"} />;
  };
