import { capabilityOfPath } from "vyx-common/models/availability";
import { refuse } from "../http/answer";
import { createRouter } from "../http/router";
import type { Service } from "../service";
import { consentRoutes } from "./consent";
import { contentHostRoutes } from "./content-host-routes";
import { meRoutes } from "./me";
import { passwordRoutes } from "./password";
import { screenRoutes } from "./screens";
import { signInRoutes } from "./sign-in";
import { statusRoutes } from "./status";
import { tokenRoutes } from "./tokens";

export function createApiRouter(service: Service): ReturnType<typeof createRouter> {
  const route = createRouter(
    contentHostRoutes(service),
    statusRoutes(service),
    tokenRoutes(service),
    signInRoutes(service),
    passwordRoutes(service),
    meRoutes(service),
    consentRoutes(service),
    screenRoutes(service),
  );
  // A feature that the status gives as down also fails.
  return (method, path) => {
    const capability = capabilityOfPath(path.replace(/^\/v1/, ""));
    const isDown = capability !== undefined && service.conditions.current.capabilities[capability] === "down";
    return isDown ? { handler: () => refuse(503, "UNAVAILABLE"), params: {} } : route(method, path);
  };
}
