import type { Clock } from "./clock";
import type { Headers, Host, HttpRequest, HttpResponse } from "./host";
import type { SharedObjectClasses } from "./shared-object";

/** How long the network takes unless a scenario sets a delay. */
const LATENCY_MS = 30;

export interface Network {
  isOffline: boolean;
  /** By parts of addresses: how long their responses take. */
  delays: Map<string, number>;
  /** Responses, the latest last. */
  received: { url: string; status: number; text: string }[];
}

interface RequestInit {
  method: string;
  headers: Headers;
}

export interface ExpoFetchOptions {
  host: Host;
  clock: Clock;
  network: Network;
  classes: SharedObjectClasses;
}

function joined(parts: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let at = 0;
  for (const part of parts) {
    bytes.set(part, at);
    at += part.length;
  }
  return bytes;
}

/** Expo's `fetch` on Android, down to errors that don't say why a request ended. */
export function createExpoFetch({ host, clock, network, classes }: ExpoFetchOptions) {
  const { soon } = clock;
  const delayOf = (url: string) =>
    [...network.delays].find(([part]) => url.includes(part))?.[1] ?? LATENCY_MS;

  class NativeResponse extends classes.SharedObject {
    private received?: HttpResponse;
    private progress: "arriving" | "streaming" | "over" = "arriving";
    /** What arrives is kept here until the application takes it, however much it is. */
    private kept: Uint8Array[] = [];
    private readonly whenOver: (() => void)[] = [];

    async receive(response: HttpResponse, onText: (text: string) => void) {
      this.received = response;
      const parts: Uint8Array[] = [];
      try {
        for (let part = await response.read(); part; part = await response.read()) {
          parts.push(part);
          if (this.progress === "streaming") this.emit("didReceiveResponseData", Uint8Array.from(part));
          else this.kept.push(part);
        }
        onText(host.decode(joined(parts)));
        if (this.progress === "streaming") this.emit("didComplete");
      } catch {
        if (this.progress === "streaming") this.emit("didFailWithError", "The connection was closed");
      }
      // Also after a failure, when whoever waits for all of the response gets the part that has arrived.
      this.progress = "over";
      for (const tell of this.whenOver) tell();
      this.emit("readyForJSFinalization");
    }
    close() {
      this.received?.close();
    }
    private takeKept() {
      return joined(this.kept.splice(0));
    }
    private async whole() {
      if (this.progress !== "over") await new Promise<void>((resolve) => this.whenOver.push(resolve));
      return soon(this.takeKept());
    }

    get status() {
      return this.received?.status ?? -1;
    }
    get _rawHeaders() {
      // Time that a scenario lets pass has passed for the service too.
      const date = new Date(clock.now()).toUTCString();
      return Array.from(this.received?.headers ?? [], ([name, value]) => [
        name,
        name === "date" ? date : value,
      ]);
    }
    get statusText() {
      return "";
    }
    get url() {
      return "";
    }
    get redirected() {
      return false;
    }
    startStreaming() {
      if (this.progress === "over") return soon(this.takeKept());
      this.progress = "streaming";
      this.emit("didReceiveResponseData", this.takeKept());
      return soon(null);
    }
    cancelStreaming() {
      if (this.progress === "streaming") this.close();
    }
    async arrayBuffer() {
      return (await this.whole()).buffer;
    }
    async text() {
      return host.decode(await this.whole());
    }
  }

  class NativeRequest extends classes.SharedObject {
    private timer?: number;
    private fail: (error: Error) => void = () => {};

    constructor(private readonly response: NativeResponse) {
      super();
    }

    start(url: string, { method, headers }: RequestInit, body?: Uint8Array): Promise<void> {
      const request: HttpRequest = { url, method, headers, ...(body && { body }) };
      return new Promise((resolve, reject) => {
        this.fail = reject;
        this.timer = clock.after(delayOf(url), () => {
          this.timer = undefined;
          if (network.isOffline) return reject(new Error("Failed to connect"));
          host.send(request).then(
            (received) => {
              const { status } = received;
              void this.response.receive(received, (text) => network.received.push({ url, status, text }));
              resolve();
            },
            () => reject(new Error("Failed to connect")),
          );
        });
      });
    }

    cancel() {
      clock.cancel(this.timer);
      this.response.close();
      this.fail(new Error("Fetch request has been canceled"));
    }
  }

  return { NativeRequest, NativeResponse };
}
