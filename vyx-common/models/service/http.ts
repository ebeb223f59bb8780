/** One request as the platform's HTTP client takes it. */
export interface HttpInit {
  method?: string;
  headers?: Readonly<Record<string, string>>;
  body?: string;
  signal?: AbortSignal;
  /** Lets the request outlive the screen or the application that sent it. */
  keepalive?: boolean;
  credentials?: "omit";
  /**
   * The profile whose request this is. The session refuses it with `PROFILE_CHANGED` when another profile is active
   * by the time it would leave, so that nothing of one profile is sent or read under another.
   */
  profileId?: string;
}

export interface HttpResponse {
  readonly status: number;
  /** The status is in the 2xx range. */
  readonly ok: boolean;
  readonly headers: { get(name: string): string | null };
  json(): Promise<unknown>;
}

/** Fails with an abort error once the signal of `init` fires. */
export type HttpFetch = (url: string, init: HttpInit) => Promise<HttpResponse>;
