import { afterAll, beforeAll, beforeEach, describe, expect, it } from "vitest";
import type { LoggedRequest } from "../control/request-log";
import { createTestDevice, signIn } from "../testing/device";
import { startTestService, type TestService } from "../testing/test-service";

let service: TestService;
beforeAll(async () => {
  service = await startTestService();
});
beforeEach(() => service.control("POST", "reset"));
afterAll(() => service.stop());

const device = (options = {}) => createTestDevice(service.apiUrl, { now: service.now, ...options });
const refusal = (code: string, details?: object) => ({ code, ...(details ? { details } : {}) });
const requests = async () =>
  (await service.control<LoggedRequest[]>("GET", "requests")).map(({ method, path }) => `${method} ${path}`);

describe("a one-time code", () => {
  it("signs in to the account of its address, and the device stays signed in over a restart", async () => {
    const { client, stored } = device();
    expect(await client.getMe()).toEqual({ signedIn: false, profiles: [], activeProfile: null });
    const { challengeId } = await client.requestCode("viewer@example.com", "", "en");
    expect(await client.verifyCode(challengeId, "123456")).toMatchObject({ next: "done" });
    const restarted = device({ stored });
    const me = await restarted.client.getMe();
    expect(me.signedIn).toBe(true);
    expect(me.profiles.map(({ name, kind, hasPin }) => [name, kind, hasPin])).toEqual([
      ["Layla", "adult", false],
      ["Omar", "adult", true],
      ["Noor", "kids", true],
    ]);
  });

  it("is counted, locked, expired and sent again as the sign-in screens expect", async () => {
    const { client } = device();
    const { challengeId } = await client.requestCode("viewer@example.com", "", "en");
    await expect(client.requestCode("viewer@example.com", "", "en")).rejects.toMatchObject(
      refusal("RESEND_TOO_SOON", { retryAfterSec: 30 }),
    );
    for (const attemptsLeft of [4, 3, 2, 1]) {
      await expect(client.verifyCode(challengeId, "000000")).rejects.toMatchObject(
        refusal("CODE_INVALID", { attemptsLeft }),
      );
    }
    await expect(client.verifyCode(challengeId, "000000")).rejects.toMatchObject(refusal("CODE_LOCKED"));
    await expect(client.verifyCode(challengeId, "123456")).rejects.toMatchObject(refusal("CODE_LOCKED"));
    const second = await client.requestCode("viewer@example.com", "", "en");
    service.pass(600);
    await expect(client.verifyCode(second.challengeId, "123456")).rejects.toMatchObject(
      refusal("CODE_EXPIRED"),
    );
    await expect(client.requestCode("+351912345678", "", "en")).rejects.toMatchObject(
      refusal("NUMBER_NOT_SUPPORTED"),
    );
  });

  it("of an unknown address leads to a new account with its first profile", async () => {
    const { client } = device();
    const { challengeId } = await client.requestCode("+971501234567", "", "en");
    const account = {
      firstName: "Sara",
      password: "too short",
      country: "AE",
      consents: { terms: true, marketing: false },
      ageConfirmed: true,
    };
    await expect(client.createAccount(challengeId, account)).rejects.toMatchObject(refusal("WRONG_STEP"));
    expect(await client.verifyCode(challengeId, "123456")).toMatchObject({ next: "create" });
    await expect(client.createAccount(challengeId, account)).rejects.toMatchObject(
      refusal("PASSWORD_RULE", { needs: "a number" }),
    );
    const { profile } = await client.createAccount(challengeId, { ...account, password: "long enough 1" });
    expect(await client.getMe()).toMatchObject({ signedIn: true, profiles: [profile], activeProfile: null });
  });
});

describe("tokens", () => {
  it("are renewed once for several requests that meet a revoked one", async () => {
    const viewer = device();
    await signIn(viewer);
    await service.control("DELETE", "access-tokens");
    await service.control("DELETE", "requests");
    const answers = await Promise.all([viewer.client.getMe(), viewer.client.getMe()]);
    expect(answers.every((me) => me.activeProfile?.id === "prf_layla")).toBe(true);
    expect((await requests()).filter((line) => line === "POST /v1/auth/refresh")).toHaveLength(1);
  });

  it("end with their lifetime, with a revoked refresh token and with the sign-out", async () => {
    const viewer = device();
    await service.control("PATCH", "state", { accessTokenSec: 60 });
    await signIn(viewer);
    await service.control("DELETE", "requests");
    service.pass(61);
    expect((await viewer.client.getMe()).signedIn).toBe(true);
    expect(await requests()).toEqual(["POST /v1/auth/refresh", "GET /v1/me"]);
    service.pass(61);
    await service.control("DELETE", "refresh-tokens");
    expect((await viewer.client.getMe()).signedIn).toBe(false);
    await signIn(viewer);
    const copy = device({ stored: new Map(viewer.stored) });
    await viewer.client.logout();
    expect((await viewer.client.getMe()).signedIn).toBe(false);
    expect((await copy.client.getMe()).signedIn).toBe(false);
  });
});

describe("a PIN", () => {
  it("guards a locked profile and the way out of a kids profile", async () => {
    const { client } = device();
    await signIn({ client, stored: new Map() }, "viewer@example.com", "prf_noor");
    await expect(client.setActiveProfile("prf_layla")).rejects.toMatchObject(refusal("PIN_REQUIRED"));
    expect((await client.setActiveProfile("prf_layla", "1234")).activeProfile?.id).toBe("prf_layla");
    for (const attemptsLeft of [4, 3, 2, 1]) {
      await expect(client.setActiveProfile("prf_omar", "0000")).rejects.toMatchObject(
        refusal("PIN_INVALID", { attemptsLeft }),
      );
    }
    const locked = refusal("PIN_LOCKED", { retryAfterSec: 300 });
    await expect(client.setActiveProfile("prf_omar", "0000")).rejects.toMatchObject(locked);
    await expect(client.setActiveProfile("prf_omar", "1234")).rejects.toMatchObject(locked);
    service.pass(300);
    expect((await client.setActiveProfile("prf_omar", "1234")).activeProfile?.id).toBe("prf_omar");
  });
});

it("a device can be signed in without its sign-in screens", async () => {
  await service.control("POST", "sign-in", {
    identifier: "viewer@example.com",
    profileId: "prf_noor",
    handOver: true,
  });
  const { client } = device();
  expect((await client.getMe()).activeProfile?.name).toBe("Noor");
  expect((await client.getMe()).activeProfile?.name).toBe("Noor");
});
