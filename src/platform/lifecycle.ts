/*
 * Passes on app state changes to "active" and "background"; others, such as "inactive" on iOS, are
 * dropped.
 */
import { AppState } from "react-native";
import type { LifecyclePort } from "vyx-common/models/ports";

export const createLifecycle = (): LifecyclePort => ({
  subscribe(listener) {
    const subscription = AppState.addEventListener("change", (state) => {
      if (state === "active" || state === "background") listener(state);
    });
    return () => subscription.remove();
  },
});
