import type { CaptchaPort } from "vyx-common/models/ports";
import { buildConfig } from "../platform/build-config";

export const createCaptchaAdapter = (kind: string, siteKey: string | undefined): CaptchaPort => ({
  async getToken() {
    if (kind === "none") return String(buildConfig().captchaToken ?? "");
    throw new Error(
      siteKey
        ? "Turnstile adapter not implemented yet."
        : "Turnstile adapter needs a site key. Set it in the environment profile.",
    );
  },
});
