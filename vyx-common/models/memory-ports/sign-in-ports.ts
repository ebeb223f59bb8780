import type { CaptchaPort, PasskeysPort } from "../ports";

/** What builds without a captcha provider send in place of a response. The build settings name the same one. */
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
