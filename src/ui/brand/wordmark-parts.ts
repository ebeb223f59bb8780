const LEAD_LENGTH = 3;

/** The stronger and the lighter part of the brand's name. */
export function wordmarkParts(name: string): [string, string] {
  const space = name.indexOf(" ");
  const lead = space > 0 ? space : LEAD_LENGTH;
  return [name.slice(0, lead), name.slice(lead)];
}
