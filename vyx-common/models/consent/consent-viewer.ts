import type { Me } from "../service";
import type { ConsentViewer } from "./consent";

export function consentViewerOf(me: Me | null | undefined): ConsentViewer {
  const profile = me?.profiles.find(({ id }) => id === me.activeProfile?.id);
  return { signedIn: me?.signedIn === true, profileId: profile?.id ?? null, kids: profile?.kind === "kids" };
}
