/** In Unicode code points. */
export const MAX_NAME_LENGTH = 20;

const lengthOf = (text: string) => [...text].length;
const shortened = (text: string) => [...text].slice(0, MAX_NAME_LENGTH).join("");

export function profileNameOk(name: string): boolean {
  const length = lengthOf(name.trim());
  return length >= 1 && length <= MAX_NAME_LENGTH;
}

/** Name of a first profile until its viewer types one. */
export const defaultProfileName = (name: string | null | undefined, fallback: string): string =>
  shortened(name?.trim() || fallback);

/** The name that the service is sent. */
export const finalProfileName = (typed: string, fallback: string): string =>
  shortened(typed.trim().replace(/\s+/g, " ") || fallback);
