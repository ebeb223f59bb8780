import type { ComponentType } from "react";
import { useActiveProfile } from "../app/session/session-provider";

/** Mounts a screen anew for each viewer: whatever it has read or remembers belongs to the one before. */
export const perViewer = (Screen: ComponentType): ComponentType =>
  function ViewerScreen() {
    return <Screen key={useActiveProfile()?.id ?? "guest"} />;
  };
