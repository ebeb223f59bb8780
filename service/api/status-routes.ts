/*
 * Reports the capabilities and the configuration of the running service, both read anew from the
 * current conditions on each request. The configuration is also used inside the service, where
 * sign-in reads its switches.
 */
import { APP_CONFIGURATION } from "../../content/app-configuration";
import { ok } from "../http/answer";
import type { Routes } from "../http/router";
import type { Service } from "../service";
import { merged } from "../state/merge";

/**
 * The content version is set before the merge, so the config of the conditions is applied after
 * it.
 */
export const configDocument = ({ conditions, content }: Pick<Service, "conditions" | "content">) =>
  merged({ ...APP_CONFIGURATION, contentVersion: content.version() }, conditions.current.config);

export const statusRoutes = (service: Service): Routes => ({
  "GET /v1/status": () => ok({ capabilities: service.conditions.current.capabilities }),
  "GET /v1/config": () => ok(configDocument(service)),
});
