// A worker, because reading a segment on the main thread would delay key presses.

/** Sent with a port, on which the worker reports back. Any message on that port cancels the request. */
export interface SegmentRequest {
  url: string;
  headers: Record<string, string>;
}

export type SegmentReport =
  | { kind: "progress"; loaded: number; total: number }
  | { kind: "loaded"; url: string; status: number; data: ArrayBuffer }
  | { kind: "failed"; status: number; text: string };

function fetchSegment({ url, headers }: SegmentRequest, port: MessagePort) {
  const request = new XMLHttpRequest();
  const report = (what: SegmentReport, ...handedOver: Transferable[]) => port.postMessage(what, handedOver);

  request.onreadystatechange = () => {
    if (request.readyState === request.HEADERS_RECEIVED) report({ kind: "progress", loaded: 0, total: 0 });
  };
  request.onprogress = ({ loaded, total }) => report({ kind: "progress", loaded, total });
  request.onloadend = () => {
    const { status, statusText, responseURL, response } = request;
    const isWhole = status >= 200 && status < 300 && response;
    if (isWhole) report({ kind: "loaded", url: responseURL, status, data: response }, response);
    else report({ kind: "failed", status, text: statusText });
    port.close();
  };
  port.onmessage = () => request.abort();

  try {
    request.open("GET", url);
    request.responseType = "arraybuffer";
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.send();
  } catch (error) {
    // The address isn't valid.
    report({ kind: "failed", status: 0, text: String(error) });
    port.close();
  }
}

addEventListener("message", ({ data, ports: [port] }: MessageEvent<SegmentRequest>) => {
  if (port) fetchSegment(data, port);
});
