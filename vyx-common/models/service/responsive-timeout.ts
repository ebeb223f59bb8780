const PARTS = 10;

/**
 * Calls back after a time in which a response could have been handled; returns a function that cancels it. While the
 * thread is busy, as at a slow start, responses wait. One such wait counts as a tenth of the time at most.
 */
export function responsiveTimeout(ms: number, act: () => void): () => void {
  let partsLeft = PARTS;
  let timer: ReturnType<typeof setTimeout>;
  function waitOn() {
    timer = setTimeout(() => {
      partsLeft -= 1;
      if (partsLeft === 0) act();
      else waitOn();
    }, ms / PARTS);
  }
  waitOn();
  return () => clearTimeout(timer);
}
