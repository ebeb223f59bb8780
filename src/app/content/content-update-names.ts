const FNV_OFFSET = 0x811c9dc5;
const FNV_PRIME = 0x01000193;

/** The 32-bit FNV-1a hash of a text's UTF-16 units, as 8 hexadecimal digits. */
export function fnvHash(text: string): string {
  let hash = FNV_OFFSET;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), FNV_PRIME);
  return (hash >>> 0).toString(16).padStart(8, "0");
}

/** The file name under which the picture of a URL is held. */
export function storedName(url: string): string {
  const path = url.replace(/^[a-z]+:\/\/[^/]*/i, "").replace(/[?#].*$/s, "");
  const segments = path.split("/").filter(Boolean);
  const prefix = segments.find((segment) => segment.startsWith("med_")) ?? segments.at(-2) ?? "art";
  return `${prefix}-${fnvHash(url)}-${segments.at(-1) ?? "image"}`.replace(/[^A-Za-z0-9._-]/g, "_");
}
