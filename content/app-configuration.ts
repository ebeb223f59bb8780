import { brand } from "vyx-common/brand/pandovira";
import type { AppConfigDocument } from "vyx-common/models/app-config";
import { BUILT_IN } from "./release";

/** The service's response to "/config", for a first start without it. */
export const APP_CONFIGURATION: AppConfigDocument = {
  switches: {
    "signin.sms": true,
    "signin.whatsapp": true,
    "signin.email": true,
    "signin.google": true,
    "signin.apple": true,
    "signin.facebook": true,
    "signin.paused": false,
    "watch.guest": true,
    "alerts.goal": true,
    "shorts.enabled": true,
  },
  locales: ["ar", "en"],
  minVersion: "1.0.0",
  maintenance: { on: false },
  brand: brand.id,
  toggles: {
    downloads: false,
    payments: false,
    passkeys: false,
    shorts: true,
    matchCentre: false,
    reminders: true,
    startOver: true,
    kidsProfiles: true,
  },
  resendSeconds: 60,
  contentVersion: BUILT_IN.version,
  supportedLanguages: brand.languages,
  minAppVersion: "1.0.0",
};
