/** A viewer's changes while they are sent, the oldest first. */
export interface ChangesInOrder<Patch> {
  /** What is shown over the service's last response. */
  shown(): readonly Patch[];
  /** Returns a function for the end of the request: with true once the service has taken the change. */
  add(patch: Patch): (isTaken: boolean) => void;
}

/**
 * A change that was taken stays while an earlier one is still sent: that one's own end would otherwise bring back what
 * the viewer has changed since. `settled` is called with each that needs no place here any more.
 */
export function createChangesInOrder<Patch>(
  settled: (patch: Patch) => void = () => {},
): ChangesInOrder<Patch> {
  let changes: { patch: Patch; isTaken: boolean }[] = [];
  return {
    shown: () => changes.map(({ patch }) => patch),
    add(patch) {
      const change = { patch, isTaken: false };
      changes.push(change);
      return (isTaken) => {
        change.isTaken = isTaken;
        if (!isTaken) changes = changes.filter((other) => other !== change);
        while (changes[0]?.isTaken) settled((changes.shift() as typeof change).patch);
      };
    },
  };
}
