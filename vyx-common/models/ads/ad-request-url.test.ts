import { describe, expect, it } from "vitest";
import { expandMacros, fillTagMacros } from "./ad-macros";
import { AD_REQUEST_HOSTS, buildAdRequestUrl, LIMITED_ADS_HOST } from "./ad-request-url";

const random = () => 0.5;
const urlOf = (tag: string, personalised: boolean, platform: "android_tv" | "webos" = "android_tv") =>
  buildAdRequestUrl(tag, { personalised, platform, random });

const TAG =
  " https://ads.example/vast?cb={{ CACHEBUSTER }}&ua={{USER_AGENT}}&ip={{IP}}&correlator=7&%6Epa=0&PPID=me&x#part ";
const FILLED = "https://ads.example/vast?cb=55000000&ua=&ip=";
const CORRELATOR = "correlator=500000000000001";

describe("a request", () => {
  it("names the viewer only to those who may know", () => {
    expect(urlOf(TAG, true)).toBe(`${FILLED}&%6Epa=0&PPID=me&x&${CORRELATOR}`);
    expect(urlOf(TAG, false)).toBe(`${FILLED}&x&${CORRELATOR}&npa=1`);
  });

  it("of a web client without consent goes to the host for limited ads", () => {
    const [host = ""] = AD_REQUEST_HOSTS;
    const tail = `?${CORRELATOR}&npa=1&ltd=1`;
    expect(urlOf(`https://${host.toUpperCase()}/gampad/ads?ltd=0&rdid=a`, false, "webos")).toBe(
      `https://${LIMITED_ADS_HOST}/gampad/ads${tail}`,
    );
    expect(urlOf(`https://${host}/other`, false, "webos")).toBe(`https://${host}/other${tail}`);
    expect(urlOf("https://ads.example/gampad/ads", false, "webos")).toBe(
      `https://ads.example/gampad/ads${tail}`,
    );
  });

  it.each(["//ads.example/vast", "/vast", "ftp://ads.example", "https:///vast", "{{IP}}"])(
    "isn't made to %s",
    (tag) => expect(urlOf(tag, true)).toBeNull(),
  );

  it.each(["Pan \ud83c", "\udfac Pan"])("isn't made with half an emoji: %j", (appName) => {
    const options = { personalised: true, platform: "android_tv", macros: { appName } } as const;
    expect(buildAdRequestUrl("https://ads.example?app={{APP_NAME}}", options)).toBeNull();
    expect(buildAdRequestUrl("https://ads.example", { ...options, random })).toBe(
      `https://ads.example?${CORRELATOR}`,
    );
  });

  it("keeps a parameter whose name can't be decoded", () => {
    expect(urlOf("http://ads.example?%E0%A4%A=1", false)).toBe(
      `http://ads.example?%E0%A4%A=1&${CORRELATOR}&npa=1`,
    );
  });
});

it("fills in the macros of a tag, however they are written", () => {
  const macros = { appName: "Pan & Co", deviceId: "d", podMaxDurSec: 90.9 };
  const tag =
    "{{app_name}} %7b%7BDevice_Id%7D%7d {{POD_MAX_DUR}} {{POD_AD_SLOTS}} {{US_PRIVACY}} {{}} {{A-B}}";
  const filled = fillTagMacros(tag, { macros, personalised: false });
  expect(filled).toBe("Pan%20%26%20Co d 90 3 1YYN {{}} {{A-B}}");
});

it("fills in the macros of a beacon, the error's only when there is one", () => {
  const url = "[cachebusting] %5BCACHEBUSTING%5d [ERRORCODE] %5Berrorcode%5D";
  expect(expandMacros(url, { random })).toBe("55000000 55000000 [ERRORCODE] %5Berrorcode%5D");
  expect(expandMacros(url, { random, errorCode: 405 })).toBe("55000000 55000000 405 405");
});
