/** The letter on a profile's tile. */
export function initialOf(name: string): string {
  const [first = "?"] = name.trim();
  return first.toLocaleUpperCase();
}

/** The theme's key of a colour that the service names: "tile-lapis" is `tileLapis`. */
export const colourToken = (colour: string): string =>
  colour.replace(/-([a-z])/g, (_hyphen, letter: string) => letter.toUpperCase());
