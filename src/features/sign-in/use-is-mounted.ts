import { useCallback, useEffect, useRef } from "react";

/** False once the screen has gone: what the service responds then opens nothing any more. */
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
