/** Ends a subscription or a timer. Calling it again does nothing. */
export type Unsubscribe = () => void;

export interface StoragePort {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

/** Secure storage, with the same operations. */
export type SecureStore = StoragePort;

export interface Timers {
  /** Wall-clock time in ms. */
  now(): number;
  every(ms: number, fn: () => void): Unsubscribe;
  after(ms: number, fn: () => void): Unsubscribe;
}

export interface TogglesPort {
  guestModeEnabled(): boolean;
  isEnabled(key: string): boolean;
}

export type Attributes = Readonly<Record<string, unknown>>;

export interface AnalyticsPort {
  identify(customerId: string): void;
  capture(event: string, properties?: Attributes): void;
  reset(): void;
}

export interface TelemetryPort {
  recordError(name: string, attrs?: Attributes): void;
  recordEvent(name: string, attrs?: Attributes): void;
}

export interface CaptchaPort {
  getToken(action: string): Promise<string>;
}

export interface PasskeysPort {
  supported(): boolean;
  /** Null when there is no credential. */
  create(options: unknown): Promise<unknown>;
  get(options: unknown): Promise<unknown>;
}

export type LifecycleState = "active" | "background";

export interface LifecyclePort {
  subscribe(listener: (state: LifecycleState) => void): Unsubscribe;
}

export interface DirectionPort {
  isRtl(): boolean;
  /** Takes effect after the application reloads. */
  apply(rtl: boolean): void;
}

/** Outcome of a service call; `status` only when a response came. */
export interface RequestOutcome {
  method: string;
  path: string;
  status?: number;
}

export interface OnlineStore {
  reportNetwork(reached: boolean, request?: RequestOutcome): void;
  isOffline(): boolean;
  subscribeOffline(listener: () => void): Unsubscribe;
  retryAll(): void;
  onRetry(listener: () => void): Unsubscribe;
}

export interface NetworkPort {
  /** Undefined until it is known. */
  isConnected(): boolean | undefined;
  subscribe(listener: (connected: boolean | undefined) => void): Unsubscribe;
}

export interface RemoteConfigPort {
  fetchAndActivate(): Promise<boolean>;
  onUpdate(listener: (changedKeys: readonly string[]) => void): Unsubscribe;
  getAll(): Readonly<Record<string, string>>;
  lastFetched(): number | null;
}
