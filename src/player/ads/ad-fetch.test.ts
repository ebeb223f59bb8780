import { afterEach, expect, it, vi } from "vitest";
import { parseXml } from "vyx-common/models/ads";
import { adFetch } from "./ad-fetch";

afterEach(() => vi.unstubAllGlobals());

/** An ad server that sends the text again and again. */
function request({ status = 200, text = " ", times = Number.POSITIVE_INFINITY, isOver = false }) {
  let sent = 0;
  let received: AbortSignal | undefined;
  const body = new ReadableStream({
    pull(controller) {
      if (sent < times) controller.enqueue(new TextEncoder().encode(text));
      else controller.close();
      sent += 1;
    },
  });
  vi.stubGlobal("fetch", async (_: string, { signal }: RequestInit) => {
    received = signal ?? undefined;
    return { ok: status === 200, body };
  });
  const caller = new AbortController();
  if (isOver) caller.abort();
  const response = adFetch("https://ads/tag", { method: "GET", signal: caller.signal });
  return { response, caller, hasEnded: () => received?.aborted };
}

it("reads a document", async () => {
  const { response } = request({ text: "<a>قهوة</a>", times: 1 });
  expect(parseXml(await (await response).text())).toMatchObject({ name: "a", text: "قهوة" });
});

it("drops a document without end while it arrives", async () => {
  const { response, hasEnded } = request({ text: " ".repeat(100_000) });
  const text = await (await response).text();
  expect(() => parseXml(text)).toThrow("too long");
  expect(hasEnded()).toBe(true);
});

it("waits for no more of a response that nobody reads", async () => {
  const failed = request({ status: 500 });
  await failed.response;
  expect(failed.hasEnded()).toBe(true);

  const { response, caller, hasEnded } = request({});
  await response;
  expect(hasEnded()).toBe(false);
  caller.abort();
  expect(hasEnded()).toBe(true);
});

it("sends nothing for a caller who has left", async () => {
  const { response, hasEnded } = request({ isOver: true });
  await response;
  expect(hasEnded()).toBe(true);
});
