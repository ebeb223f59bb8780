import { type ApiClient, createApiClient, type HttpFetch } from "vyx-common/models/service";
import { createTokenSession } from "vyx-common/models/session";

export interface TestDevice {
  client: ApiClient;
  /** What survives a restart of the application on this device. */
  stored: Map<string, string>;
}

interface DeviceOptions {
  deviceId?: string;
  platform?: string;
  stored?: Map<string, string>;
  now?: () => number;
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
  return { client: createApiClient({ baseUrl: apiUrl, fetch: session.fetch }), stored };
}

export async function signIn(
  { client }: TestDevice,
  identifier = "viewer@example.com",
  profileId = "prf_layla",
) {
  const { challengeId } = await client.requestCode(identifier, "", "en");
  await client.verifyCode(challengeId, "123456");
  if (profileId) await client.setActiveProfile(profileId);
}
