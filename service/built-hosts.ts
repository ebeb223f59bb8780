import { MEDIA_ORIGIN } from "../content/streams";
import { buildSettings } from "../scripts/build-settings.cjs";

/** Where the client and the sample catalogue expect the service to be. */
export const BUILT_API_HOST = new URL(buildSettings({}).BFF_BASE_URL).host;
export const BUILT_MEDIA_HOST = new URL(MEDIA_ORIGIN).host;
