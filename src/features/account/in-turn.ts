/** Sends requests one after another, so that the service ends with what the viewer chose last. */
export function createTurns() {
  let last: Promise<unknown> = Promise.resolve();
  return function inTurn<Response>(request: () => Promise<Response>): Promise<Response> {
    const response = last.then(request, request);
    last = response;
    return response;
  };
}
