/** What the device is, and what an earlier start left on it. */
export interface DeviceSettings {
  kind: "tv" | "phone";
  /** In density-independent pixels. */
  width: number;
  height: number;
  /** The device's language, for example "en-US". */
  language: string;
  rightToLeft: boolean;
  /** The application's configuration, as the build embeds it. */
  manifest: unknown;
  isDevelopment: boolean;
  /** The address that opened the application. */
  link: string | null;
  /** The application's key-value store. */
  stored: Iterable<readonly [key: string, value: string]>;
  /** Its secure store. */
  secrets: Iterable<readonly [key: string, value: string]>;
}

export type Headers = readonly (readonly [name: string, value: string])[];

export interface HttpRequest {
  url: string;
  method: string;
  headers: Headers;
  body?: Uint8Array;
}

export interface HttpResponse {
  status: number;
  headers: Headers;
  /** Resolves with the next part of the body, and with nothing after the last. */
  read(): Promise<Uint8Array | undefined>;
  /** Closes the connection. */
  close(): void;
}

/** What the device needs from the process around its JavaScript engine. */
export interface Host {
  settings: DeviceSettings;
  startedAtMs: number;
  /** Rejects when there is no response. */
  send(request: HttpRequest): Promise<HttpResponse>;
  /** Resolves once every promise has settled and no request waits for a response. */
  idle(): Promise<void>;
  sha256(bytes: Uint8Array): Uint8Array;
  encode(text: string): Uint8Array;
  decode(bytes: Uint8Array): string;
}

declare global {
  /** Set before the device's script runs. */
  var host: Host;
}
