import { expect, it } from "vitest";
import {
  ADS_CSAI_VMAP_URL,
  ADS_ENABLED,
  API_BASE_URL,
  entryForName,
  GUEST_MODE_ENABLED,
  READ_ENTRIES,
  REMOTE_CONFIG_CATALOGUE,
} from "./catalogue";

const keysWhere = (holds: (entry: (typeof REMOTE_CONFIG_CATALOGUE)[number]) => boolean) =>
  REMOTE_CONFIG_CATALOGUE.filter(holds).map(({ key }) => key);

it("lists every parameter once, with its own default", () => {
  expect(new Set(keysWhere(() => true)).size).toBe(67);
  expect(READ_ENTRIES).toHaveLength(58);
  expect(keysWhere(({ perEnvironment }) => perEnvironment)).toHaveLength(13);
  expect(keysWhere(({ requiredInFirebase }) => requiredInFirebase)).toEqual([
    "guest_mode_enabled",
    "api_base_url",
    "content_base_url",
  ]);
  expect(keysWhere(({ type, default: on }) => type === "boolean" && !on)).toEqual([
    "login_enabled",
    "signup_enabled",
    "login_required",
    "ads_enabled_web",
    "ads_enabled_tizen",
    "ads_enabled_webos",
    "ads_enabled_vidaa",
    "consent_prompt_enabled",
    "consent_prompt_enabled_web",
    "consent_prompt_enabled_tizen",
    "consent_prompt_enabled_webos",
    "consent_prompt_enabled_vidaa",
    "consent_prompt_enabled_ios",
    "consent_prompt_enabled_android",
    "consent_prompt_enabled_tvos",
    "consent_prompt_enabled_android_tv",
    "account_app_settings_enabled",
    "account_notifications_enabled",
  ]);
  expect(keysWhere(({ key }) => key.startsWith("modern_home_screen_enabled"))).toEqual([
    "modern_home_screen_enabled",
    "modern_home_screen_enabled_web",
    "modern_home_screen_enabled_ios",
    "modern_home_screen_enabled_android",
    "modern_home_screen_enabled_tvos",
    "modern_home_screen_enabled_android_tv",
  ]);
});

it.each([
  ["api_base_url_local", { entry: API_BASE_URL, environment: "local" }],
  ["ads_csai_vmap_url_prod", { entry: ADS_CSAI_VMAP_URL, environment: "prod" }],
  ["guest_mode_enabled", { entry: GUEST_MODE_ENABLED }],
  ["ads_enabled", { entry: ADS_ENABLED }],
  ["api_base_url", undefined],
  ["guest_mode_enabled_dev", undefined],
])("finds the entry behind the remote name %s", (name, found) => {
  expect(entryForName(name)).toEqual(found);
});
