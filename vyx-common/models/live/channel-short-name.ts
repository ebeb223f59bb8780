/** "Sport 1" for a channel named after its brand; a name that is nothing but the brand's stays whole. */
export function channelShortName(name: string, prefixes: readonly string[]): string {
  for (const prefix of prefixes) {
    const rest = prefix && name.startsWith(prefix) ? name.slice(prefix.length).trim() : "";
    if (rest) return rest;
  }
  return name;
}
