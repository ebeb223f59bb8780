/*
 * Serves the files of the built client from memory and rewrites the addresses in them to where the
 * service runs now. A request is decoded to a path, looked up by fileAt, and answered with headers
 * that depend on the name and on whether the file was rewritten. A path that names no file gets
 * the start page, unless it ends in a known file type. Files are read on first use and again when
 * their modification time changes.
 */
import { createHash } from "node:crypto";
import { readFile, stat } from "node:fs/promises";
import type { IncomingHttpHeaders, RequestListener } from "node:http";
import { extname } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants } from "node:zlib";
import { type Answer, notFound } from "../http/answer";
import { send } from "../http/exchange";
import { isKnownType, pathInside, typeOf } from "../http/files";

const ENTRY = "index.html";
/**
 * At least 16 hex digits between a dot or dash and a dot, as in "index-0a0a0a0a0a0a0a0a.js". Such
 * a name changes with the content, so the file can be kept for a year.
 */
const HASHED_NAME = /[.-][0-9a-f]{16,}\./;
const ONE_YEAR_SEC = 31_536_000;
const TEXT = /^(text|application\/(json|xml)|image\/svg)/;
/**
 * A middle level of Brotli's 0 to 11, since compression happens while a request waits.
 */
const QUALITY = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };

const compress = promisify(brotliCompress);

interface HostedFile {
  modified: number;
  bytes: Buffer;
  etag: string;
  /** Made over for this run, so it is neither compressed nor kept by browsers. */
  isAdapted: boolean;
  /**
   * Holds the promise and not the bytes, so requests that arrive during the compression share it.
   */
  compressed?: Promise<Buffer>;
}

export interface ClientHostOptions {
  clientDir: string;
  /** The hosts that the client was built for, and where they are now. */
  hosts: Readonly<Record<string, string>>;
}

const takesBrotli = (headers: IncomingHttpHeaders) => /\bbr\b/.test(String(headers["accept-encoding"] ?? ""));

/** Serves the built client as one page: what names no file is a place inside of it. */
export function createClientHost({ clientDir, hosts }: ClientHostOptions): RequestListener {
  const files = new Map<string, HostedFile>();
  // Hosts that haven't moved are left out; if none has, every file stays as it was built.
  const moved = Object.entries(hosts).filter(([built, current]) => built !== current);

  function adapted(read: Buffer): Buffer {
    // Returning the same buffer matters: fileAt compares the two by identity to tell whether the
    // file was adapted.
    if (!moved.some(([built]) => read.includes(built))) return read;
    return Buffer.from(
      moved.reduce((text, [built, current]) => text.replaceAll(built, current), read.toString()),
    );
  }

  async function fileAt(path: string): Promise<HostedFile | null> {
    const location = pathInside(clientDir, path);
    // The file is looked up on every request, so a new build is noticed without a restart. A
    // failed stat counts as no file.
    const found = location ? await stat(location).catch(() => null) : null;
    if (!location || !found?.isFile()) return null;
    const held = files.get(path);
    if (held && held.modified === found.mtimeMs) return held;
    const read = await readFile(location);
    // Only text may be rewritten; bytes of an image or font wouldn't survive the way through a
    // string.
    const bytes = TEXT.test(typeOf(path)) ? adapted(read) : read;
    // Taken from the rewritten bytes, so the tag changes when the hosts do, even if the file on
    // disk is the same.
    const etag = `"${createHash("sha1").update(bytes).digest("hex")}"`;
    const file = { modified: found.mtimeMs, bytes, etag, isAdapted: bytes !== read };
    files.set(path, file);
    return file;
  }

  async function answer(path: string, headers: IncomingHttpHeaders): Promise<Answer> {
    const file = path ? await fileAt(path) : null;
    // The check for the entry ends the recursion when the start page itself is missing. A missing
    // script gets 404, because a browser can't run a page in its place.
    if (!file) return path === ENTRY || isKnownType(extname(path)) ? notFound() : answer(ENTRY, headers);
    const { etag, isAdapted, bytes } = file;
    const isLasting = HASHED_NAME.test(path) && !isAdapted;
    const about = {
      etag,
      vary: "accept-encoding",
      "cache-control": isLasting ? `public, max-age=${ONE_YEAR_SEC}, immutable` : "no-cache",
      "content-type": typeOf(path),
    };
    // The 304 carries the same headers, but no body.
    if (headers["if-none-match"] === etag) return { status: 304, headers: about };
    if (isAdapted || !TEXT.test(typeOf(path)) || !takesBrotli(headers)) {
      return { status: 200, headers: about, raw: bytes };
    }
    file.compressed ??= compress(bytes, QUALITY);
    return { status: 200, headers: { ...about, "content-encoding": "br" }, raw: await file.compressed };
  }

  // Parsing and decoding run inside the chain, so what they throw ends as 400 too. Decoding comes
  // after the URL is parsed, so pathInside sees "../" where the request had "%2e%2e%2f".
  return (request, response) => {
    Promise.resolve(request.url ?? "/")
      .then((url) => new URL(url, "http://client").pathname.slice(1))
      .then((path) => answer(decodeURIComponent(path), request.headers))
      .then((found) => send(response, found))
      .catch(() => send(response, { status: 400 }));
  };
}
