/** Runs operations one after another. One that fails does so for its own caller, and keeps none back. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return function enqueue<Result>(operation: () => Promise<Result>): Promise<Result> {
    const result = last.then(operation, operation);
    last = result;
    return result;
  };
}
