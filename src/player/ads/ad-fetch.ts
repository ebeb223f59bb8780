import { type AdFetch, XML_MAX_CHARS } from "vyx-common/models/ads";

/** Stops where no document is read any more, for devices keep in memory all that arrives. */
async function readText(body: ReadableStream<Uint8Array>): Promise<string> {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let text = "";
  while (text.length <= XML_MAX_CHARS) {
    const { done, value } = await reader.read();
    if (done) return text + decoder.decode();
    text += decoder.decode(value, { stream: true });
  }
  return text;
}

/** Requests an ad server, without cookies that identify the viewer. */
export const adFetch: AdFetch = async (url, { signal, ...init }) => {
  const request = new AbortController();
  const end = () => request.abort();
  signal.addEventListener("abort", end);
  if (signal.aborted) end();
  const { ok, body } = await fetch(url, { ...init, signal: request.signal, credentials: "omit" });
  if (!ok || !body) end();
  return { ok, text: async () => (body ? readText(body).finally(end) : "") };
};
