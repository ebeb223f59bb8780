/** Scroll views that a controller moves when focus changes; the engine leaves these alone. */
const claimed = new WeakSet<Element>();

let focusIsMoving = false;

export function whileFocusMoves(move: () => void) {
  focusIsMoving = true;
  try {
    move();
  } finally {
    focusIsMoving = false;
  }
}

export function noteScrollRequest(scroller: Element) {
  if (focusIsMoving) claimed.add(scroller);
}

export const isClaimed = (scroller: Element) => claimed.has(scroller);
