import { readFile } from "node:fs/promises";
import { extname, resolve, sep } from "node:path";
import { type Answer, notFound } from "./answer";

const FILE_TYPES: Record<string, string> = {
  ".css": "text/css; charset=utf-8",
  ".html": "text/html; charset=utf-8",
  ".ico": "image/x-icon",
  ".jpg": "image/jpeg",
  ".js": "text/javascript; charset=utf-8",
  ".json": "application/json; charset=utf-8",
  ".m3u8": "application/vnd.apple.mpegurl",
  ".m4s": "video/iso.segment",
  ".map": "application/json; charset=utf-8",
  ".mp4": "video/mp4",
  ".png": "image/png",
  ".svg": "image/svg+xml",
  ".ttf": "font/ttf",
  ".vtt": "text/vtt; charset=utf-8",
  ".wasm": "application/wasm",
  ".webp": "image/webp",
  ".woff2": "font/woff2",
  ".xml": "application/xml; charset=utf-8",
};

export const isKnownType = (extension: string) => extension in FILE_TYPES;

export const typeOf = (path: string) => FILE_TYPES[extname(path)] ?? "application/octet-stream";

/** Null for a path that leads out of the folder. */
export function pathInside(folder: string, path: string): string | null {
  const root = resolve(folder);
  const file = resolve(root, path);
  return file.startsWith(root + sep) && !path.includes("\0") ? file : null;
}

const RANGE = /^bytes=(\d*)-(\d*)$/;

function partOf(bytes: Buffer, range: string, headers: Record<string, string>): Answer {
  const [, first = "", last = ""] = RANGE.exec(range) ?? [];
  const start = first ? Number(first) : Math.max(0, bytes.length - Number(last));
  const end = first && last ? Math.min(Number(last), bytes.length - 1) : bytes.length - 1;
  if (start > end || !(first || last)) {
    return { status: 416, headers: { "content-range": `bytes */${bytes.length}` } };
  }
  const part = { ...headers, "content-range": `bytes ${start}-${end}/${bytes.length}` };
  return { status: 206, headers: part, raw: bytes.subarray(start, end + 1) };
}

/** A small generated file, whole or the range that the player requests. */
export async function fileAnswer(folder: string, path: string, range?: string): Promise<Answer> {
  const file = pathInside(folder, path);
  const bytes = file && (await readFile(file).catch(() => null));
  if (!bytes) return notFound();
  const headers = { "content-type": typeOf(path), "accept-ranges": "bytes" };
  return range ? partOf(bytes, range, headers) : { status: 200, headers, raw: bytes };
}
