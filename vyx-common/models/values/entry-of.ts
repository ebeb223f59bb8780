/** The entry of a map by id. Ids such as "constructor" are allowed, and must not find what every object has. */
export const entryOf = <T>(map: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(map, key) ? map[key] : undefined;
