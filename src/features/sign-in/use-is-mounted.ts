import { useCallback, useEffect, useRef } from "react";

/** False once the screen is unmounted: a response that comes later must not open the next one. */
export function useIsMounted(): () => boolean {
  const mounted = useRef(false);
  useEffect(() => {
    mounted.current = true;
    return () => {
      mounted.current = false;
    };
  }, []);
  return useCallback(() => mounted.current, []);
}
