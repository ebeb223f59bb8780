import { titleVisible } from "vyx-common/models/content";
import type { TitleRule } from "vyx-common/models/local-first";
import { serviceNow } from "../../api/client";
import { contentRuntime } from "../content/content-runtime";
import { readViewer } from "../content/reads";

/** What the active profile may see; nothing while a kids profile's rules, or the titles themselves, aren't known. */
export function activeTitleRule(): TitleRule | undefined {
  const viewer = readViewer();
  if (viewer.audience === "adult") return () => true;
  const release = contentRuntime()?.store.active();
  if (!release || !viewer.blocked) return undefined;
  return (titleId) => titleVisible({ release, viewer, now: serviceNow() }, titleId);
}
