/** The text before, the part and the text after; nothing when the part doesn't occur. */
export function emphasisParts(text: string, part: string): [string, string, string] | undefined {
  const at = part ? text.indexOf(part) : -1;
  return at < 0 ? undefined : [text.slice(0, at), part, text.slice(at + part.length)];
}

/** The letter that stands for an e-mail address; a telephone number has none. */
export function identityInitial(shown: string): string {
  const [first = ""] = shown.trim();
  return /\p{L}/u.test(first) ? first.toUpperCase() : "?";
}
