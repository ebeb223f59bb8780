import { type RefObject, useEffect, useState } from "react";
import type { View } from "react-native";
import type { Unsubscribe } from "vyx-common/models/ports";
import { timers } from "../platform/timers";
import { onRecordedFocus, recordedFocus } from "./focus-record";

/** A control that takes focus is scrolled into place first. */
export const SCROLL_MS = 400;

/** Whether a view that lies over the screens covers a part of the focused control. */
export function useCoversFocus(cover: RefObject<View | null>): boolean {
  const [covers, setCovers] = useState(false);
  useEffect(() => {
    let cancel: Unsubscribe = () => {};

    function measure() {
      cover.current?.measureInWindow((x, y, width, height) =>
        recordedFocus()?.measureInWindow((left, top, itsWidth, itsHeight) =>
          setCovers(left < x + width && x < left + itsWidth && top < y + height && y < top + itsHeight),
        ),
      );
    }
    function measureLater() {
      cancel();
      cancel = timers.after(SCROLL_MS, measure);
    }

    measureLater();
    const stopFollowing = onRecordedFocus(measureLater);
    return () => {
      stopFollowing();
      cancel();
    };
  }, [cover]);
  return covers;
}
