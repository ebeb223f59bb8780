import type { CaptchaPort, PasskeysPort } from "../ports";

/** Sent by builds without a captcha provider. The build settings name the same token. */
export const DEV_CAPTCHA_TOKEN = "dev-captcha-ok";

export const createDevCaptcha = (token = DEV_CAPTCHA_TOKEN): CaptchaPort => ({
  getToken: async () => token,
});

/** A device that keeps its passkey as long as the port lives. */
export function createMemoryPasskeys(): PasskeysPort {
  let passkey: { id: string } | null = null;
  return {
    supported: () => true,
    async create() {
      passkey = { id: "passkey" };
      return passkey;
    },
    get: async () => passkey,
  };
}

export const createUnsupportedPasskeys = (): PasskeysPort => ({
  supported: () => false,
  create: async () => null,
  get: async () => null,
});
