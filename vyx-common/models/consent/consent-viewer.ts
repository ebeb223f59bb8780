import type { Me } from "../service";
import { activeProfileOf } from "../session";
import type { ConsentViewer } from "./consent";

export function consentViewerOf(me: Me | null | undefined): ConsentViewer {
  const profile = activeProfileOf(me);
  return { signedIn: me?.signedIn === true, profileId: profile?.id ?? null, kids: profile?.kind === "kids" };
}
