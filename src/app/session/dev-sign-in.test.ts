/*
 * Checks how a development build gets its account: from the device, or by signing up with a code
 * read from a log. The API client and the build settings are replaced by hoisted objects, and
 * fetch serves a log that a test can change. Time is faked, which fixes the generated address and
 * lets the waits between reads pass at once.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import type { Me, Profile } from "vyx-common/models/service";
import { devAuthBypass, latestCode } from "./dev-sign-in";

/**
 * Vitest moves vi.mock above the imports, so what the factories use has to be hoisted as well.
 */
const { api, settings } = vi.hoisted(() => ({
  api: {
    getMe: vi.fn(),
    requestCode: vi.fn(async () => ({ challengeId: "c1" })),
    verifyCode: vi.fn(async () => ({ next: "create" })),
    createAccount: vi.fn(async () => ({})),
    setActiveProfile: vi.fn(),
  },
  settings: {} as Record<string, unknown>,
}));
vi.mock("../../api/client", () => api);
// Hands out the same object each time, so a test changes the settings by assigning to it.
vi.mock("../../platform/build-config", () => ({ buildConfig: () => settings }));

const first = { id: "p1" } as Profile;
const account = (more: Partial<Me> = {}): Me => ({
  signedIn: true,
  profiles: [first],
  activeProfile: first,
  ...more,
});
const nobody = account({ signedIn: false, profiles: [], activeProfile: null });
const line = (destination: string, code: string) =>
  JSON.stringify({ labels: { event: "otp.console", destination, code } });

/**
 * Called on each fetch, so a test may replace it after beforeEach has run.
 */
let log = () => "";

beforeEach(() => {
  vi.useFakeTimers({ now: 1000 });
  vi.clearAllMocks();
  // Puts back the whole `devSignIn` and `env` objects, which a test may have replaced.
  Object.assign(settings, {
    SKIP_AUTH: true,
    captchaToken: "captcha",
    devSignIn: { mailDomain: "dev.test", password: "secret" },
    env: { bffBaseUrl: "https://api.test", devCodesUrl: "https://codes.test" },
  });
  log = () => line("dev-bypass-1000@dev.test", "123456");
  vi.stubGlobal(
    "fetch",
    vi.fn(async () => new Response(log())),
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe("latestCode", () => {
  it("takes the last code of the address and skips everything else", () => {
    const other = JSON.stringify({ labels: { event: "otp.sms", destination: "a", code: "3" } });
    // Broken JSON, a bare null, another event and another address are passed over. Codes "1" and
    // "2" remain for "a", and the later one wins.
    expect(
      latestCode([line("a", "1"), "{", "null", line("a", "2"), other, line("b", "4")].join("\n"), "a"),
    ).toBe("2");
    expect(latestCode(line("b", "4"), "a")).toBeUndefined();
  });
});

describe("devAuthBypass", () => {
  // The setting must be the boolean true; the string "true" doesn't count.
  it.each([false, "true", undefined])("does nothing when the setting is %j", async (SKIP_AUTH) => {
    Object.assign(settings, { SKIP_AUTH });
    expect(await devAuthBypass()).toBeNull();
    expect(api.getMe).not.toHaveBeenCalled();
  });

  it("keeps the device's account, and chooses a profile only when none is active", async () => {
    api.getMe.mockResolvedValue(account());
    expect(await devAuthBypass()).toEqual(account());
    expect(api.setActiveProfile).not.toHaveBeenCalled();

    api.getMe.mockResolvedValue(account({ activeProfile: null }));
    api.setActiveProfile.mockResolvedValue(account());
    expect(await devAuthBypass()).toEqual(account());
    expect(api.setActiveProfile).toHaveBeenCalledWith("p1");
  });

  it("has nobody when the profile can't be chosen", async () => {
    vi.spyOn(console, "warn").mockReturnValue();
    api.getMe.mockResolvedValue(account({ activeProfile: null }));
    api.setActiveProfile.mockRejectedValue(new Error("down"));
    expect(await devAuthBypass()).toBeNull();
  });

  it("makes an account where there is none", async () => {
    // A failed first getMe counts as having no account. The second call, after the sign-up,
    // returns the new one.
    api.getMe.mockRejectedValueOnce(new Error("down")).mockResolvedValue(account());
    expect(await devAuthBypass()).toEqual(account());
    expect(api.requestCode).toHaveBeenCalledWith("dev-bypass-1000@dev.test", "captcha");
    expect(api.verifyCode).toHaveBeenCalledWith("c1", "123456");
    expect(api.createAccount).toHaveBeenCalledWith(
      "c1",
      expect.objectContaining({ firstName: "Dev", password: "secret" }),
    );
  });

  it("says which settings are missing", async () => {
    // Object.assign replaces both objects whole, so the password and the log's address are gone.
    // The warning names them instead of giving the error that was thrown.
    Object.assign(settings, {
      devSignIn: { mailDomain: "dev.test" },
      env: { bffBaseUrl: "https://api.test" },
    });
    api.getMe.mockResolvedValue(nobody);
    const warn = vi.spyOn(console, "warn").mockReturnValue();
    expect(await devAuthBypass()).toBeNull();
    expect(warn.mock.lastCall?.join(" ")).toContain("DEV_CODES_URL and DEV_SIGN_IN_PASSWORD");
  });

  it("gives up on a code that never shows after ten looks", async () => {
    log = () => line("other@dev.test", "1");
    vi.spyOn(console, "warn").mockReturnValue();
    api.getMe.mockResolvedValue(nobody);
    // Not awaited yet: it can't finish until the fake clock moves.
    const found = devAuthBypass();
    // Ten reads, each followed by a wait of 300 ms, the last one included, make 3000 ms before it
    // gives up.
    await vi.advanceTimersByTimeAsync(3000);
    expect(await found).toBeNull();
    expect(fetch).toHaveBeenCalledTimes(10);
  });
});
