import { type Locale, storeLocale } from "../../i18n";
import type { SignedInDevice } from "../../models/account/account-records";
import { withoutDevice } from "../../models/account/devices";
import type { StoragePort } from "../../models/ports";
import type { ApiClient } from "../../models/service";

export async function loadDevices(
  api: Pick<ApiClient, "listDevices">,
  signal?: AbortSignal,
): Promise<readonly SignedInDevice[]> {
  const { items } = await api.listDevices(signal);
  return items;
}

export async function signOutDevice(
  api: Pick<ApiClient, "removeDevice">,
  devices: readonly SignedInDevice[],
  id: string,
): Promise<readonly SignedInDevice[]> {
  await api.removeDevice(id);
  return withoutDevice(devices, id);
}

export const signOut = (api: Pick<ApiClient, "logout">): Promise<unknown> => api.logout();

export async function chooseLanguage(
  api: Pick<ApiClient, "setLocale">,
  storage: StoragePort,
  locale: Locale,
): Promise<void> {
  api.setLocale(locale);
  await storeLocale(storage, locale);
}
