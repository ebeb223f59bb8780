import { type ConsentStore, type ConsentStoreOptions, createConsentStore } from "vyx-common/models/consent";
import { setAnalyticsConsent } from "../../adapters";
import { apiClient, type SignInDevice, setSignInDevice } from "../../api/client";
import { createStorage } from "../../platform/storage/storage";
import { createTimers } from "../../platform/timers";
import { randomUuid } from "../../platform/uuid";
import { appConsentPlatform, deviceIdReader } from "./consent-device";

export { appConsentPlatform, consentPlatform, DEVICE_ID_KEY, deviceIdReader } from "./consent-device";

interface AppConsentOptions extends Pick<ConsentStoreOptions, "api" | "storage" | "clock"> {
  readonly platform: SignInDevice["platform"];
  readonly newId: () => string;
}

/** Makes a store, which from then on decides on analytics, and names its device to the service. */
export function createAppConsent({ api, storage, clock, platform, newId }: AppConsentOptions): ConsentStore {
  const deviceId = deviceIdReader(storage, newId);
  const store = createConsentStore({ api, storage, clock, platform, deviceId });
  setAnalyticsConsent(store);
  setSignInDevice({ platform, deviceId });
  return store;
}

let appStore: ConsentStore | undefined;

/** The one consent store of the run. The first call must come before any request, so that each names the device. */
export function initConsent(): ConsentStore {
  appStore ??= createAppConsent({
    api: apiClient,
    storage: createStorage(),
    clock: createTimers(),
    platform: appConsentPlatform(),
    newId: randomUuid,
  });
  return appStore;
}

export const consentStore = initConsent;
