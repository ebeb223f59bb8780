import { readFile, stat } from "node:fs/promises";
import type { IncomingHttpHeaders, RequestListener } from "node:http";
import { extname } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import { type Answer, notFound } from "../http/answer";
import { send } from "../http/exchange";
import { isKnownType, pathInside, typeOf } from "../http/files";

const ENTRY = "index.html";
const HASHED_NAME = /[.-][0-9a-f]{16,}\./;
const ONE_YEAR_SEC = 31_536_000;
const COMPRESSIBLE = /^(text|application\/(json|wasm|xml)|image\/svg|font\/ttf)/;

const ENCODERS = {
  br: (bytes: Buffer) =>
    promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: promisify(gzip) as (bytes: Buffer) => Promise<Buffer>,
};
type Encoding = keyof typeof ENCODERS;

interface HostedFile {
  modified: number;
  bytes: Buffer;
  encoded: Partial<Record<Encoding, Promise<Buffer>>>;
}

export interface ClientHostOptions {
  clientDir: string;
  /** The hosts that the client was built for, and where they are now. */
  hosts: Readonly<Record<string, string>>;
}

const encodingFor = (headers: IncomingHttpHeaders): Encoding | undefined => {
  const accepted = String(headers["accept-encoding"] ?? "").split(/[\s,;]+/);
  return (["br", "gzip"] as const).find((encoding) => accepted.includes(encoding));
};

/** Serves the built client as one page: what names no file is a place inside of it. */
export function createClientHost({ clientDir, hosts }: ClientHostOptions): RequestListener {
  const files = new Map<string, HostedFile>();
  const moved = Object.entries(hosts).filter(([built, current]) => built !== current);

  function withHosts(bytes: Buffer): Buffer {
    if (!moved.some(([built]) => bytes.includes(built))) return bytes;
    return Buffer.from(
      moved.reduce((text, [built, current]) => text.replaceAll(built, current), bytes.toString()),
    );
  }

  async function fileAt(path: string): Promise<HostedFile | null> {
    const location = pathInside(clientDir, path);
    if (!location) return null;
    const found = await stat(location).catch(() => null);
    if (!found?.isFile()) return null;
    const held = files.get(path);
    if (held && held.modified === found.mtimeMs) return held;
    const read = await readFile(location);
    const bytes = COMPRESSIBLE.test(typeOf(path)) ? withHosts(read) : read;
    const file = { modified: found.mtimeMs, bytes, encoded: {} };
    files.set(path, file);
    return file;
  }

  async function answer(path: string, headers: IncomingHttpHeaders): Promise<Answer> {
    const file = path ? await fileAt(path) : null;
    if (!file) return path === ENTRY || isKnownType(extname(path)) ? notFound() : answer(ENTRY, headers);
    const type = typeOf(path);
    const etag = `W/"${file.modified.toString(36)}-${file.bytes.length.toString(36)}"`;
    const caching = {
      etag,
      vary: "accept-encoding",
      "cache-control": HASHED_NAME.test(path) ? `public, max-age=${ONE_YEAR_SEC}, immutable` : "no-cache",
    };
    if (headers["if-none-match"] === etag) return { status: 304, headers: caching };
    const encoding = COMPRESSIBLE.test(type) ? encodingFor(headers) : undefined;
    if (!encoding) return { status: 200, headers: { ...caching, "content-type": type }, raw: file.bytes };
    file.encoded[encoding] ??= ENCODERS[encoding](file.bytes);
    return {
      status: 200,
      headers: { ...caching, "content-type": type, "content-encoding": encoding },
      raw: await file.encoded[encoding],
    };
  }

  return (request, response) => {
    const path = new URL(request.url ?? "/", "http://client").pathname.slice(1);
    Promise.resolve()
      .then(() => answer(decodeURIComponent(path), request.headers))
      .then((found) => send(response, found))
      .catch(() => send(response, { status: 400 }));
  };
}
