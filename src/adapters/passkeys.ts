import type { PasskeysPort } from "vyx-common/models/ports";

export const createPasskeysAdapter = (): PasskeysPort => ({
  supported: () => false,
  create: async () => null,
  get: async () => null,
});
