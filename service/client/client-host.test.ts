/*
 * Checks the host of the built client over real HTTP, with a small build written into the
 * service's folder before the tests. The files are chosen for their names and content: a page, a
 * script that holds the built addresses, and a style sheet that has nothing to replace.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeAll, expect, it } from "vitest";
import { testService } from "../testing/test-service";

const FOLDER = "_expo/static/js/web";
/**
 * The 32 hex digits make this a hashed name, which the host may let browsers keep.
 */
const SCRIPT = `${FOLDER}/index-${"0a".repeat(16)}.js`;
const STYLES = `${FOLDER}/page-${"0b".repeat(16)}.css`;

const service = testService();
beforeAll(() => {
  mkdirSync(join(service.folder, FOLDER), { recursive: true });
  writeFileSync(join(service.folder, "index.html"), "<title>Pandovira</title>");
  writeFileSync(join(service.folder, SCRIPT), 'start("http://localhost:3190", "http://localhost:5190")');
  writeFileSync(join(service.folder, STYLES), "body {}");
});

const get = async (path: string, headers = {}) => {
  const answer = await fetch(service.urls().clientUrl + path, { headers });
  return { status: answer.status, headers: answer.headers, body: await answer.text() };
};

it("gives the page for every place inside of it, and nothing from outside its folder", async () => {
  // "chn_1.2" has a dot but no known file type, so it counts as a place. The encoded dots and
  // slashes pass through fetch unchanged and are decoded only by the host.
  for (const path of [
    "",
    "title/ttl_kite",
    "live/chn_1.2",
    "%2e%2e%2fetc/passwd",
    "..%2f..%2fetc%2fpasswd",
  ]) {
    expect(await get(path)).toMatchObject({ status: 200, body: "<title>Pandovira</title>" });
  }
  expect((await get("missing.js")).status).toBe(404);
  // "%" can't be decoded, and "/" makes the path "//", which is no valid URL.
  for (const broken of ["%", "/"]) expect((await get(broken)).status).toBe(400);
});

it("points the client at this service, for this run alone", async () => {
  const script = await get(SCRIPT);
  const { apiUrl, mediaUrl } = service.urls();
  expect(script.body).toBe(`start("${apiUrl}", "${mediaUrl}")`);
  // The name is hashed, but the content depends on this run's ports, so a browser must not keep
  // it.
  expect(script.headers.get("cache-control")).toBe("no-cache");
});

it("lets browsers keep what never changes, and check what may", async () => {
  const styles = await get(STYLES, { "accept-encoding": "gzip, br" });
  // fetch unpacks the body by itself, so only the header shows that it was compressed.
  expect(styles.body).toBe("body {}");
  expect(styles.headers.get("content-encoding")).toBe("br");
  expect(styles.headers.get("content-type")).toBe("text/css; charset=utf-8");
  expect(styles.headers.get("cache-control")).toBe("public, max-age=31536000, immutable");
  const page = await get("");
  expect(page.headers.get("cache-control")).toBe("no-cache");
  expect((await get("", { "if-none-match": page.headers.get("etag") })).status).toBe(304);
});
