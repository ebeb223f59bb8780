import { capabilityOfPath } from "vyx-common/models/availability";
import { refuse } from "../http/answer";
import { createRouter } from "../http/router";
import type { Service } from "../service";
import { accountSettingsRoutes } from "./account-settings-routes";
import { consentRoutes } from "./consent-routes";
import { contentHostRoutes } from "./content-host-routes";
import { liveRoutes } from "./live-routes";
import { matchRoutes } from "./match-routes";
import { meRoutes } from "./me-routes";
import { passkeyRoutes } from "./passkey-routes";
import { passwordRoutes } from "./password-routes";
import { playbackRoutes } from "./playback-routes";
import { profileRoutes } from "./profile-routes";
import { rowRoutes } from "./row-routes";
import { screenRoutes } from "./screen-routes";
import { searchRoutes } from "./search-routes";
import { signInRoutes } from "./sign-in-routes";
import { statusRoutes } from "./status-routes";
import { syncRoutes } from "./sync-routes";
import { titleRoutes } from "./title-routes";
import { tokenRoutes } from "./token-routes";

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
    searchRoutes(service),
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
