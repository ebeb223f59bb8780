/** Call it with each request, and the returned function with its response: false once a newer one has been applied. */
export function createResponseOrder() {
  let requested = 0;
  let applied = 0;
  return () => {
    requested += 1;
    const request = requested;
    return () => {
      if (request < applied) return false;
      applied = request;
      return true;
    };
  };
}
