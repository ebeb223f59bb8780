/** Turns the window for the first picture and back once the viewer leaves. */
export function createLandscapeLock(lock: () => void, restore: () => void) {
  let isLocked = false;
  let hasLeft = false;
  return {
    onLoad(status: string) {
      if (isLocked || hasLeft || (status !== "vod" && status !== "live")) return;
      isLocked = true;
      lock();
    },
    onLeave() {
      if (hasLeft) return;
      hasLeft = true;
      restore();
    },
    /** The next player takes over the window as it is. */
    handOver() {
      hasLeft = true;
    },
  };
}

export type LandscapeLock = ReturnType<typeof createLandscapeLock>;
