/*
 * Derives the app's state from page visibility: a hidden page counts as "background", any other as
 * "active".
 */
import type { LifecyclePort } from "vyx-common/models/ports";

export const createLifecycle = (): LifecyclePort => ({
  subscribe(listener) {
    const emit = () => listener(document.visibilityState === "hidden" ? "background" : "active");
    document.addEventListener("visibilitychange", emit);
    return () => document.removeEventListener("visibilitychange", emit);
  },
});
