import { type ApiClient, createApiClient, type HttpFetch } from "vyx-common/models/service";
import { createTokenSession } from "vyx-common/models/session";

export interface DeviceOptions {
  deviceId?: string;
  platform?: string;
  /** What an earlier run of the application left on the device. */
  stored?: Map<string, string>;
  locale?: string;
  now?: () => number;
}

export interface TestDevice extends ApiClient {
  stored: Map<string, string>;
  signIn(profileId?: string | null, identifier?: string): Promise<void>;
}

/** The application's own client and token session against a running service. */
export function createTestDevice(apiUrl: string, options: DeviceOptions = {}): TestDevice {
  const { deviceId = "device-1", platform = "android_tv", stored = new Map(), now = Date.now } = options;
  const session = createTokenSession({
    fetch: fetch as HttpFetch,
    secureStore: {
      get: async (key) => stored.get(key) ?? null,
      set: async (key, value) => void stored.set(key, value),
      remove: async (key) => void stored.delete(key),
    },
    baseUrl: () => apiUrl,
    platform,
    deviceId: async () => deviceId,
    now,
  });
  const client = createApiClient({
    baseUrl: apiUrl,
    fetch: session.fetch,
    locale: options.locale,
    retry: { retries: 0 },
  });
  return {
    ...client,
    stored,
    async signIn(profileId = "prf_layla", identifier = "viewer@example.com") {
      const { challengeId } = await client.requestCode(identifier, "", "en");
      await client.verifyCode(challengeId, "123456");
      if (profileId) await client.setActiveProfile(profileId);
    },
  };
}
