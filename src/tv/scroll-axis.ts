import { createListeners, type Unsubscribe } from "vyx-common/models/ports";
import { clamp } from "vyx-common/models/values";

export interface Scroller {
  scrollTo(to: { x?: number; y?: number; animated?: boolean }): void;
}

/** A part of a scroll view's content. */
export interface Stretch {
  from: number;
  size: number;
}

interface TrackPlace {
  current: number;
  item: Stretch;
  viewport: number;
  content: number;
  /** Kept free at both ends. */
  inset: number;
}

/** Moves a track as little as it takes to show an item. Of one longer than the track, it shows as much as fits. */
export function trackScrollX({ current, item, viewport, content, inset }: TrackPlace): number {
  const atStart = item.from - inset;
  const atEnd = item.from + item.size + inset - viewport;
  const offset = clamp(current, Math.min(atStart, atEnd), Math.max(atStart, atEnd));
  return clamp(offset, 0, Math.max(0, content - viewport));
}

/** Scrolls one way, and knows where its scroll view will come to rest. */
export function createScrollAxis(axis: "x" | "y", viewport = 0) {
  const moves = createListeners();
  let scroller: Scroller | null = null;
  let isLed = false;
  const place = { current: 0, viewport, content: 0 };

  return {
    place: (): Readonly<typeof place> => place,
    onMove: (listener: () => void): Unsubscribe => moves.add(listener),
    ref(next: Scroller | null) {
      scroller = next;
      isLed = false;
    },
    /** A covered screen reports sizes of 0. The last real ones are kept, so that it is found as it was left. */
    resized({ viewport = 0, content = 0 }: Partial<Pick<typeof place, "viewport" | "content">>) {
      place.viewport = viewport || place.viewport;
      place.content = content || place.content;
      moves.emit();
    },
    /** Notes where the scroll view is now, without moving it. */
    scrolled(offset: number) {
      place.current = offset;
    },
    to(offset: number, animated: boolean) {
      const isThere = offset === place.current;
      // Until its controller has moved it once, a scroll view follows focus by itself.
      if (!isThere || !isLed) scroller?.scrollTo({ [axis]: offset, animated });
      isLed = true;
      place.current = offset;
      if (!isThere) moves.emit();
    },
  };
}

export type ScrollAxis = ReturnType<typeof createScrollAxis>;
