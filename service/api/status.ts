/*
 * Holds a fixed configuration and serves it together with the service's capabilities. Each request
 * combines the constant with the current content version and the config of the current conditions,
 * so a change in either shows in the next answer.
 */
import { ok } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { merged } from "../state/merge";

/**
 * The contentVersion of 0 only gives the field its place and type: configDocument replaces it on
 * every call.
 */
const CONFIG = {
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
  brand: "pandovira",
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
  contentVersion: 0,
  supportedLanguages: ["en", "ar"],
  minAppVersion: "1.0.0",
};

/**
 * The spread makes a new top-level object, so setting the version leaves the shared constant as it
 * is.
 */
export const configDocument = ({ conditions, content }: Pick<Service, "conditions" | "content">) =>
  merged({ ...CONFIG, contentVersion: content.version() }, conditions.current.config);

export const statusRoutes = (service: Service): Routes => ({
  "GET /v1/status": () => ok({ capabilities: service.conditions.current.capabilities }),
  "GET /v1/config": () => ok(configDocument(service)),
});
