/*
 * Follows a viewer through one-time codes, a new account, a password reset, token renewal and
 * profile PINs. Each device stands for one client with its own storage, and giving that storage to
 * a second device stands for a restart. Time moves through service.pass, and the control calls
 * revoke tokens, change conditions and read the request log. Limits are checked from both sides:
 * the count up to the lock, and the wait until it ends.
 */
import { describe, expect, it } from "vitest";
import type { LoggedRequest } from "../control/request-log";
import { testService } from "../testing/test-service";

const service = testService();
/**
 * The details key is left out when there is nothing to expect, so that toMatchObject doesn't look
 * for it.
 */
const refusal = (code: string, details?: object) => ({ code, ...(details ? { details } : {}) });

describe("a one-time code", () => {
  it("signs in to the account of its address, and the device stays signed in over a restart", async () => {
    const device = service.device();
    expect(await device.getMe()).toEqual({ signedIn: false, profiles: [], activeProfile: null });
    await device.signIn(null);
    // The new device shares only the stored data with the first, so being signed in must come from
    // there.
    const restarted = service.device({ stored: device.stored });
    const me = await restarted.getMe();
    expect(me).toMatchObject({ signedIn: true, activeProfile: null });
    expect(me.profiles.map(({ name, kind, hasPin }) => [name, kind, hasPin])).toEqual([
      ["Layla", "adult", false],
      ["Omar", "adult", true],
      ["Noor", "kids", true],
    ]);
  });

  it("is counted, locked, expired and sent again as the sign-in screens expect", async () => {
    const device = service.device();
    const { challengeId } = await device.requestCode("viewer@example.com", "", "en");
    // No time has passed since the first request, so the whole wait of 30 seconds is reported.
    await expect(device.requestCode("viewer@example.com", "", "en")).rejects.toMatchObject(
      refusal("RESEND_TOO_SOON", { retryAfterSec: 30 }),
    );
    // Five wrong codes are allowed in all: the first four count down from 4 to 1, and the fifth
    // locks the challenge.
    for (const attemptsLeft of [4, 3, 2, 1]) {
      await expect(device.verifyCode(challengeId, "000000")).rejects.toMatchObject(
        refusal("CODE_INVALID", { attemptsLeft }),
      );
    }
    await expect(device.verifyCode(challengeId, "000000")).rejects.toMatchObject(refusal("CODE_LOCKED"));
    // Once locked, the challenge refuses the right code too.
    await expect(device.verifyCode(challengeId, "123456")).rejects.toMatchObject(refusal("CODE_LOCKED"));
    // A lock lets a new code be sent at once, although the 30 seconds haven't passed.
    const second = await device.requestCode("viewer@example.com", "", "en");
    service.pass(600);
    await expect(device.verifyCode(second.challengeId, "123456")).rejects.toMatchObject(
      refusal("CODE_EXPIRED"),
    );
    // The number is well formed, so it is refused for its dial code and not as an invalid
    // identifier.
    await expect(device.requestCode("+351912345678", "", "en")).rejects.toMatchObject(
      refusal("NUMBER_NOT_SUPPORTED"),
    );
  });

  it("of an unknown address leads to a new account with its first profile", async () => {
    const device = service.device();
    const { challengeId } = await device.requestCode("+971501234567", "", "en");
    const account = {
      firstName: "Sara",
      password: "too short",
      country: "AE",
      consents: { terms: true, marketing: false },
      ageConfirmed: true,
    };
    // The account can't be made before the code is verified, even though the challenge exists.
    await expect(device.createAccount(challengeId, account)).rejects.toMatchObject(refusal("WRONG_STEP"));
    expect(await device.verifyCode(challengeId, "123456")).toMatchObject({ next: "create" });
    // The refused password doesn't use up the challenge: the next call succeeds with the same id.
    await expect(device.createAccount(challengeId, account)).rejects.toMatchObject(
      refusal("PASSWORD_RULE", { needs: "a number" }),
    );
    const { profile } = await device.createAccount(challengeId, { ...account, password: "long enough 1" });
    // A new account is signed in, but its first profile still has to be chosen.
    expect(await device.getMe()).toMatchObject({ signedIn: true, profiles: [profile], activeProfile: null });
  });

  it("opens the way to a new password, which then signs in", async () => {
    const device = service.device();
    // A second device on the same account shows what the reset does to sessions elsewhere.
    const other = service.device({ deviceId: "device-2" });
    await other.signIn();
    const { challengeId } = await device.requestCode("viewer@example.com", "", "en");
    await expect(device.resetPassword(challengeId, "new password 1", true)).rejects.toMatchObject(
      refusal("WRONG_STEP"),
    );
    await device.verifyCode(challengeId, "123456");
    await device.resetPassword(challengeId, "new password 1", true);
    expect((await device.getMe()).signedIn).toBe(true);
    // The reset, called with true, has ended the session of the other device, while the one that
    // made the reset is signed in.
    await expect(other.getMe()).rejects.toMatchObject({ status: 401 });
    // The challenge still names the account after the reset, so another device can sign in by
    // password with it. Wrong passwords have a count of their own, which also begins with 4 left.
    await expect(other.signInWithPassword(challengeId, "wrong")).rejects.toMatchObject(
      refusal("PASSWORD_INVALID", { attemptsLeft: 4 }),
    );
    await other.signInWithPassword(challengeId, "new password 1");
    expect((await other.getMe()).signedIn).toBe(true);
  });
});

describe("tokens", () => {
  const requests = async () =>
    (await service.control<LoggedRequest[]>("GET", "requests")).map(
      ({ method, path }) => `${method} ${path}`,
    );

  it("are renewed once for several requests that meet a revoked one", async () => {
    const device = service.device();
    await device.signIn();
    // The device still holds its access token and finds out only when the service refuses it.
    // Clearing the log afterwards leaves just the requests of the step under test.
    await service.control("DELETE", "access-tokens");
    await service.control("DELETE", "requests");
    const answers = await Promise.all([device.getMe(), device.getMe()]);
    expect(answers.every((me) => me.activeProfile?.id === "prf_layla")).toBe(true);
    // Both requests are refused, yet they share one renewal. A second one would send the same
    // refresh token again.
    expect((await requests()).filter((line) => line === "POST /v1/auth/refresh")).toHaveLength(1);
  });

  it("end with their lifetime, with a revoked refresh token and with the sign-out", async () => {
    const device = service.device();
    await service.control("PATCH", "state", { accessTokenSec: 60 });
    await device.signIn();
    await service.control("DELETE", "requests");
    // One second past the lifetime of 60 that was set above.
    service.pass(61);
    expect((await device.getMe()).signedIn).toBe(true);
    // The renewal comes first and there is no refused GET before it, so the client knows by itself
    // that the token has run out.
    expect(await requests()).toEqual(["POST /v1/auth/refresh", "GET /v1/me"]);
    service.pass(61);
    // With the access token expired and the refresh token revoked nothing is left to renew, and
    // getMe answers as for a guest instead of failing.
    await service.control("DELETE", "refresh-tokens");
    expect((await device.getMe()).signedIn).toBe(false);
    await device.signIn();
    // The copy is needed because the sign-out changes the device's own storage. It still holds the
    // old tokens, so it shows that the service has ended the session too.
    const copy = service.device({ stored: new Map(device.stored) });
    await device.logout();
    expect((await device.getMe()).signedIn).toBe(false);
    expect((await copy.getMe()).signedIn).toBe(false);
  });

  it("survive the loss of the response with their successor", async () => {
    const device = service.device();
    await device.signIn();
    // A snapshot from before the next device can write renewed tokens to the shared storage. Using
    // it afterwards is like a client that never received the answer to its renewal, and it must
    // still be signed in.
    const asBefore = new Map(device.stored);
    expect((await service.device({ stored: device.stored }).getMe()).signedIn).toBe(true);
    expect((await service.device({ stored: asBefore }).getMe()).signedIn).toBe(true);
  });
});

it("a PIN guards a locked profile and the way out of a kids profile", async () => {
  const device = service.device();
  await device.signIn("prf_noor");
  // Layla's profile has no PIN of its own; it is asked for here because the active profile is a
  // kids one.
  await expect(device.setActiveProfile("prf_layla")).rejects.toMatchObject(refusal("PIN_REQUIRED"));
  expect((await device.setActiveProfile("prf_layla", "1234")).activeProfile?.id).toBe("prf_layla");
  // The way is now from an adult profile to a locked one, so this is Omar's own PIN. As with
  // codes, the fifth wrong try locks.
  for (const attemptsLeft of [4, 3, 2, 1]) {
    await expect(device.setActiveProfile("prf_omar", "0000")).rejects.toMatchObject(
      refusal("PIN_INVALID", { attemptsLeft }),
    );
  }
  const locked = refusal("PIN_LOCKED", { retryAfterSec: 300 });
  await expect(device.setActiveProfile("prf_omar", "0000")).rejects.toMatchObject(locked);
  // The right PIN is refused as well while the lock lasts.
  await expect(device.setActiveProfile("prf_omar", "1234")).rejects.toMatchObject(locked);
  // The full 300 seconds are enough; the lock doesn't need one more.
  service.pass(300);
  expect((await device.setActiveProfile("prf_omar", "1234")).activeProfile?.id).toBe("prf_omar");
});
