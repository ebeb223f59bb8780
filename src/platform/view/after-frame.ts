import type { Unsubscribe } from "vyx-common/models/ports";
import { whenIdle } from "./idle";

/** Runs `work` in a pause after the next frame, which shows the answer to a key before anything that follows from it. */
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
