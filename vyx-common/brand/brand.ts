import type { Brand } from "./brand-profile";
import { LOCALES } from "./strings";

export const brand: Brand = {
  id: "pandovira",
  name: { en: "Pandovira", ar: "باندوفيرا" },
  iosBundleId: "com.vantrelmedia.pandovira",
  androidPackage: "com.vantrelmedia.pandovira",
  scheme: "pandovira",
  languages: LOCALES,
  territory: { code: "AE", nameKey: "territory.ae" },
  timeZone: "Asia/Dubai",
  currency: "AED",
  dialCodes: ["+971", "+966", "+965", "+974", "+973", "+968", "+20", "+44", "+1"],
  cardSizes: { landscapePhone: 240 },
  copperRole: "live-badge",
  defaultToggles: {},
  legal: {
    terms: "https://www.pandovira.example/terms",
    privacy: "https://www.pandovira.example/privacy",
    help: "https://www.pandovira.example/help",
  },
  environments: {
    local: {
      bffBaseUrl: "https://api.local.pandovira.example",
      mediaOrigins: ["https://media.local.pandovira.example"],
    },
    dev: {
      bffBaseUrl: "https://api.dev.pandovira.example",
      mediaOrigins: ["https://media.dev.pandovira.example"],
      contentBaseUrl: "https://content.dev.pandovira.example",
      allowedHosts: {
        api: ["api.dev.pandovira.example"],
        content: ["content.dev.pandovira.example"],
      },
    },
    test: {
      bffBaseUrl: "https://api.test.pandovira.example",
      mediaOrigins: ["https://media.test.pandovira.example"],
    },
    pre: {
      bffBaseUrl: "https://api.pre.pandovira.example",
      mediaOrigins: ["https://media.pre.pandovira.example"],
    },
    prod: {
      bffBaseUrl: "https://api.pandovira.example",
      mediaOrigins: ["https://media.pandovira.example"],
    },
  },
};
