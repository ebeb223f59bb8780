import { useFocusEffect, useNavigation } from "@react-navigation/native";
import { type EffectCallback, useCallback, useEffect, useRef } from "react";
import { timers } from "../../platform/timers";
import { isInForeground, onMoment } from "./moments";

/**
 * Why a screen reads: it was opened, the viewer is back, the service has recovered, the device has its first content, or
 * something on the screen has ended.
 */
export type Occasion = "opened" | "back" | "recovered" | "content" | "ended";

/** An end is noticed within this time. Not every device reads at the full hour then. */
export const END_CHECK_MS = 30_000;
/** While what has ended is still on show, it is read again this often. */
export const END_RETRY_MS = 300_000;

interface ReadingOptions {
  /** The device's time at which something that is shown ends. */
  endsAt?: number;
  /** Reads after a recovery under another screen too, so that nothing changes once the viewer is back. */
  whileCovered?: boolean;
}

/**
 * Reads what a screen shows when the viewer comes to it, and again whenever it may no longer be true. `read` may return
 * a function that cancels it: it is called before the next reading, and when the viewer leaves.
 */
export function useReading(
  read: (occasion: Occasion) => ReturnType<EffectCallback>,
  { endsAt, whileCovered = false }: ReadingOptions = {},
): void {
  const { isFocused } = useNavigation();
  const wasOpened = useRef(false);
  const cancel = useRef<ReturnType<EffectCallback>>(undefined);
  const readAgain = useCallback(
    (occasion: Occasion) => {
      cancel.current?.();
      cancel.current = read(occasion);
    },
    [read],
  );

  useFocusEffect(
    useCallback(() => {
      readAgain(wasOpened.current ? "back" : "opened");
      wasOpened.current = true;
      return () => cancel.current?.();
    }, [readAgain]),
  );

  useEffect(
    () =>
      onMoment((moment) => {
        if (moment === "foreground" && isFocused()) readAgain("back");
        if (moment === "recovery" && (whileCovered || isFocused())) readAgain("recovered");
        if (moment === "content" && (whileCovered || isFocused())) readAgain("content");
      }),
    [readAgain, isFocused, whileCovered],
  );

  useEffect(() => {
    if (endsAt === undefined) return;
    let dueAt = endsAt;
    return timers.every(END_CHECK_MS, () => {
      const now = timers.now();
      if (now < dueAt || !isFocused() || !isInForeground()) return;
      dueAt = now + END_RETRY_MS;
      readAgain("ended");
    });
  }, [endsAt, readAgain, isFocused]);
}
