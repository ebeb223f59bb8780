interface UuidSource {
  crypto?: { randomUUID?(): string };
}

/** A random UUID, of the platform's own making where it has any. */
export function randomKey(random: () => number): string {
  const { crypto } = globalThis as UuidSource;
  if (crypto?.randomUUID) return crypto.randomUUID();
  return "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx".replace(/[xy]/g, (place) => {
    const digit = Math.floor(random() * 16);
    return (place === "x" ? digit : (digit & 3) | 8).toString(16);
  });
}
