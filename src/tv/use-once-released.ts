import { useLayoutEffect, useState } from "react";
import { isKeyDown, onKeyRelease } from "./remote";

/** Follows a condition, but doesn't begin to hold before the key that brought it about has been let go. */
export function useOnceReleased(holds: boolean): boolean {
  const [isReleased, setIsReleased] = useState(holds);
  if (isReleased && !holds) setIsReleased(false);
  useLayoutEffect(() => {
    if (!holds || isReleased) return;
    const release = () => setIsReleased(true);
    return isKeyDown() ? onKeyRelease(release) : release();
  }, [holds, isReleased]);
  return holds && isReleased;
}
