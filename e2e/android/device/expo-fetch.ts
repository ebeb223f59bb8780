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

/** Expo's `fetch` on Android, down to errors that don't say why a request ended. */
export function createExpoFetch({ host, clock, network, classes }: ExpoFetchOptions) {
  const { soon } = clock;
  const delayOf = (url: string) =>
    [...network.delays].find(([part]) => url.includes(part))?.[1] ?? LATENCY_MS;

  class NativeResponse extends classes.SharedObject {
    received?: HttpResponse;

    /** Expo's own class has a method `bytes`. */
    private get content() {
      return Uint8Array.from(this.received?.body ?? []);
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
      return soon(this.content);
    }
    cancelStreaming() {}
    arrayBuffer() {
      return soon(this.content.buffer);
    }
    text() {
      return soon(host.decode(this.content));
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
              this.response.received = received;
              const { status, body } = received;
              network.received.push({ url, status, text: host.decode(body) });
              resolve();
            },
            () => reject(new Error("Failed to connect")),
          );
        });
      });
    }

    cancel() {
      clock.cancel(this.timer);
      this.fail(new Error("Fetch request has been canceled"));
    }
  }

  return { NativeRequest, NativeResponse };
}
