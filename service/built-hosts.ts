import { brand } from "vyx-common/brand/pandovira";

const { bffBaseUrl = "", mediaOrigins = [] } = brand.environments.local ?? {};

/** Where the client and the sample catalogue expect the service to be. */
export const BUILT_API_HOST = new URL(bffBaseUrl).host;
export const BUILT_MEDIA_HOST = new URL(mediaOrigins[0] ?? "").host;
