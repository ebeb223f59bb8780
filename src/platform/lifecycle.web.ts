import type { LifecyclePort } from "vyx-common/models/ports";

export const createLifecycle = (): LifecyclePort => ({
  subscribe(listener) {
    const tell = () => listener(document.visibilityState === "hidden" ? "background" : "active");
    document.addEventListener("visibilitychange", tell);
    return () => document.removeEventListener("visibilitychange", tell);
  },
});
