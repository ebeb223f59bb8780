import type { Unsubscribe } from "vyx-common/models/ports";
import { whenIdle } from "./idle";

/** Runs `work` once idle after the next frame, so that the screen responds to a key before anything else is done. */
export function afterFrame(work: () => void): Unsubscribe {
  let cancel = () => {};
  const frame = requestAnimationFrame(() => {
    cancel = whenIdle(work);
  });
  return () => {
    cancelAnimationFrame(frame);
    cancel();
  };
}
