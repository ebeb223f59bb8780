/** The title is gone, or hidden from this viewer: the service doesn't tell which. */
export function isUnavailable(error: unknown): boolean {
  if (typeof error !== "object" || error === null) return false;
  const { status, code } = error as { status?: unknown; code?: unknown };
  return status === 404 || code === "NOT_FOUND";
}
