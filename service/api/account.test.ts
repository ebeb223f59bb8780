import { describe, expect, it } from "vitest";
import { testService } from "../testing/test-service";

const service = testService();

describe("profiles", () => {
  const adult = {
    name: "Huda",
    kind: "adult",
    avatarColour: "tile-olive",
    language: "ar",
    autoplayNext: true,
  };
  const kids = {
    name: "Zayd",
    kind: "kids",
    avatarColour: "kids",
    pin: "4321",
    kids: { ageBand: "0-4", maxMaturityRank: 0, blockedTitleIds: ["ttl_kite"], dailyLimitMin: 30 },
  };

  it("are made, changed and deleted, with the rules of a kids profile in force", async () => {
    const device = service.device();
    await device.signIn();
    const { id } = await device.createProfile(kids);
    expect(await device.getProfilePolicy(id)).toEqual({
      ageBand: "0-4",
      maxMaturityRank: 0,
      bedtime: null,
      dailyLimitMin: 30,
      blockedTitleIds: ["ttl_kite"],
      watchedTodaySec: 0,
    });
    await device.updateProfile(id, {
      name: "Zaid",
      pin: null,
      kids: { bedtime: { start: "20:00", end: "07:00" } },
    });
    expect(await device.getProfilePolicy(id)).toMatchObject({ ageBand: "0-4", bedtime: { start: "20:00" } });
    expect((await device.getMe()).profiles.at(-1)).toMatchObject({ name: "Zaid", hasPin: false });
    await device.deleteProfile(id);
    expect((await device.getMe()).profiles).toHaveLength(3);
  });

  it.each([
    ["a name that is taken", "NAME_TAKEN", { ...adult, name: "omar" }],
    ["the kids' colour", "AVATAR_RULE", { ...adult, avatarColour: "kids" }],
    ["a rank above the age band", "POLICY_RULE", { ...kids, kids: { ageBand: "0-4", maxMaturityRank: 1 } }],
    [
      "a day that is all bedtime",
      "POLICY_RULE",
      { ...kids, kids: { bedtime: { start: "07:00", end: "07:00" } } },
    ],
  ])("are refused with %s", async (_, code, profile) => {
    const device = service.device();
    await device.signIn();
    await expect(device.createProfile(profile)).rejects.toMatchObject({ code });
  });

  it("number one to five, and are out of a child's reach", async () => {
    const device = service.device();
    await device.signIn();
    await device.createProfile(adult);
    await device.createProfile(kids);
    await expect(device.createProfile({ ...adult, name: "Sixth" })).rejects.toMatchObject({
      code: "PROFILE_LIMIT",
    });
    await device.setActiveProfile("prf_noor");
    await expect(device.deleteProfile("prf_omar")).rejects.toMatchObject({ code: "KIDS_PROFILE_ACTIVE" });
    await expect(device.updateProfile("prf_noor", { kids: {} })).rejects.toMatchObject({
      code: "KIDS_PROFILE_ACTIVE",
    });
    await device.updateProfile("prf_noor", { subtitleSize: "large" });
    expect((await device.getMe()).activeProfile?.subtitleSize).toBe("large");
    await device.signIn(null, "empty@example.com");
    const { id } = await device.createProfile(adult);
    await expect(device.deleteProfile(id)).rejects.toMatchObject({ code: "LAST_PROFILE" });
  });
});

it("preferences keep what a change leaves out", async () => {
  const device = service.device();
  await device.signIn();
  const changed = await device.updatePreferences({ quality: "high", notifications: { offers: true } });
  expect(changed).toMatchObject({ quality: "high", downloadsWifiOnly: true });
  expect(changed).toMatchObject({ notifications: { offers: true, newEpisodes: true } });
  expect(await device.getPreferences()).toEqual(changed);
});

it("a device that is removed has to sign in again", async () => {
  const tv = service.device();
  const phone = service.device({ deviceId: "device-2", platform: "android" });
  await tv.signIn();
  await phone.signIn();
  const { items } = await tv.listDevices();
  expect(items.map(({ platform }) => platform)).toEqual(["android", "tv"]);
  await tv.removeDevice(items[0]?.id ?? "");
  await expect(phone.getMe()).rejects.toMatchObject({ status: 401 });
  expect((await phone.getMe()).signedIn).toBe(false);
  expect((await tv.listDevices()).items).toHaveLength(1);
});

describe("consent", () => {
  const query = { textVersion: 1, platform: "android_tv", deviceId: "device-1" };
  const agreed = { ...query, choices: { analytics: true, advertising: true }, source: "prompt" };

  it("is requested once, separately for a guest's device and for each profile", async () => {
    const device = service.device();
    expect(await device.getConsent(query)).toMatchObject({
      promptDue: true,
      effective: { analytics: false },
    });
    const answer = {
      choices: agreed.choices,
      effective: { analytics: true, personalisedAds: true },
      promptDue: false,
    };
    expect(await device.putConsent(agreed)).toEqual(answer);
    expect(await device.getConsent(query)).toEqual(answer);
    expect(await device.getConsent({ ...query, textVersion: 2 })).toMatchObject({ promptDue: true });
    await device.signIn();
    expect(await device.getConsent(query)).toMatchObject({ promptDue: true });
  });

  it("is never given by a kids profile", async () => {
    const device = service.device();
    await device.signIn("prf_noor");
    expect(await device.putConsent(agreed)).toMatchObject({
      effective: { analytics: false, personalisedAds: false },
      promptDue: false,
    });
  });
});
