import { capabilityOfPath } from "vyx-common/models/availability";
import { refuse } from "../http/answer";
import { createRouter } from "../http/router";
import type { Service } from "../service";
import { accountSettingsRoutes } from "./account-settings";
import { consentRoutes } from "./consent";
import { contentHostRoutes } from "./content-host-routes";
import { liveRoutes } from "./live";
import { matchRoutes } from "./matches";
import { meRoutes } from "./me";
import { passkeyRoutes } from "./passkeys";
import { passwordRoutes } from "./password";
import { playbackRoutes } from "./playback";
import { profileRoutes } from "./profiles";
import { rowRoutes } from "./rows";
import { screenRoutes } from "./screens";
import { signInRoutes } from "./sign-in";
import { statusRoutes } from "./status";
import { syncRoutes } from "./sync";
import { titleRoutes } from "./titles";
import { tokenRoutes } from "./tokens";

export function createApiRouter(service: Service): ReturnType<typeof createRouter> {
  const route = createRouter(
    contentHostRoutes(service),
    statusRoutes(service),
    tokenRoutes(service),
    signInRoutes(service),
    passwordRoutes(service),
    passkeyRoutes(service),
    meRoutes(service),
    profileRoutes(service),
    accountSettingsRoutes(service),
    consentRoutes(service),
    screenRoutes(service),
    titleRoutes(service),
    rowRoutes(service),
    syncRoutes(service),
    liveRoutes(service),
    matchRoutes(service),
    playbackRoutes(service),
  );
  // A feature that the status gives as down also fails.
  return (method, path) => {
    const capability = capabilityOfPath(path.replace(/^\/v1/, ""));
    const isDown = capability !== undefined && service.conditions.current.capabilities[capability] === "down";
    return isDown ? { handler: () => refuse(503, "UNAVAILABLE"), params: {} } : route(method, path);
  };
}
