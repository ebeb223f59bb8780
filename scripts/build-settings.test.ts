import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { ENVIRONMENTS, resolveTagUrl } from "vyx-common/models/remote-config";
import { type BuildSettings, buildSettings } from "./build-settings.cjs";

const SERVICE = {
  APP_ENV: "prod",
  VERSION_NAME: "2.1",
  VERSION_CODE: "7",
  BFF_BASE_URL: "https://api.example.com",
  CONTENT_BASE_URL: "https://content.example.com",
};
const settingsOf = (variables: BuildSettings) => buildSettings(variables, []);

test("a build for a service holds nothing of the local one", () => {
  expect(settingsOf(SERVICE)).toEqual(SERVICE);
  expect(settingsOf({})).toMatchObject({ APP_ENV: "local", BFF_BASE_URL: "http://localhost:3190" });
});

test.each<[accepted: string, given: BuildSettings, read: BuildSettings]>([
  [
    "slashes at an address's end",
    { BFF_BASE_URL: "https://a.example//" },
    { BFF_BASE_URL: "https://a.example" },
  ],
  ["a path", { BFF_BASE_URL: "https://a.example/tv/" }, { BFF_BASE_URL: "https://a.example/tv" }],
  ["http on this machine", { BFF_BASE_URL: "http://localhost:80" }, { BFF_BASE_URL: "http://localhost:80" }],
  [
    "further hosts for the remote configuration",
    { ALLOWED_AD_HOSTS: "ads.example.com, Ads-2.example:8443" },
    { ALLOWED_AD_HOSTS: "ads.example.com,Ads-2.example:8443" },
  ],
  ["blanks around a value", { APP_ENV: " pre " }, { APP_ENV: "pre" }],
])("accepts %s", (_, given, read) => {
  expect(settingsOf({ ...SERVICE, ...given })).toEqual({ ...SERVICE, ...read });
});

test.each<[given: BuildSettings, told: RegExp]>([
  [
    { APP_ENV: "production" },
    /^APP_ENV is "production", which is none of poc, dev, local, test, pre, prod\.$/,
  ],
  [{ BFF_BASE_URL: undefined }, /^BFF_BASE_URL is missing/],
  [{ CONTENT_BASE_URL: " " }, /^CONTENT_BASE_URL is missing/],
  [{ BFF_BASE_URL: "api.example.com" }, /^BFF_BASE_URL isn't the address of a service: "api.example.com"/],
  [{ BFF_BASE_URL: "ftp://api.example.com" }, /^BFF_BASE_URL isn't/],
  [{ CONTENT_BASE_URL: "https://content.example.com/?v=1" }, /^CONTENT_BASE_URL isn't/],
  [{ BFF_BASE_URL: "http://api.example.com" }, /^BFF_BASE_URL has to begin with https/],
  [{ ALLOWED_API_HOSTS: "https://api.example.com" }, /^ALLOWED_API_HOSTS takes hosts/],
  [{ ALLOWED_CONTENT_HOSTS: "a.example,content_1.example" }, /^ALLOWED_CONTENT_HOSTS .* not "content_1/],
  [{ ALLOWED_AD_HOSTS: "*.example.com" }, /^ALLOWED_AD_HOSTS takes hosts/],
  [{ ALLOWED_AD_HOSTS: "ads.example.com:99999" }, /^ALLOWED_AD_HOSTS takes hosts/],
  [{ VERSION_CODE: undefined }, /^VERSION_CODE is missing/],
  [{ VERSION_NAME: "", APP_ENV: "pre" }, /^VERSION_NAME is missing/],
  [{ SKIP_AUTH: "true" }, /^SKIP_AUTH is for development only/],
  [{ DEV_SIGN_IN_PASSWORD: "Secret-1", APP_ENV: "pre" }, /^DEV_SIGN_IN_PASSWORD is for development only/],
  [{ VERSION_CODE: "1.2" }, /^VERSION_CODE isn't a whole number/],
  [{ VERSION_CODE: "2100000001" }, /^VERSION_CODE is above 2100000000/],
  [{ VERSION_NAME: '2.1 "beta"' }, /^VERSION_NAME can't hold quotes.*: "2\.1 \\"beta\\""\.$/],
  [{ VERSION_NAME: "2.1$beta" }, /^VERSION_NAME can't hold/],
  [{ VERSION_NAME: "2.1\nbeta" }, /^VERSION_NAME can't hold/],
  [{ FIREBASE_PROJECT: "{apiKey}" }, /^FIREBASE_PROJECT isn't JSON/],
  [{ CONTENT_BUNDLE: "/nowhere" }, /^CONTENT_BUNDLE names nothing that is there: "\/nowhere"/],
  [{ GOOGLE_SERVICES_FILE: "no.json" }, /^GOOGLE_SERVICES_FILE names nothing that is there/],
  [{ GOOGLE_SERVICES_FILE: "scripts" }, /^GOOGLE_SERVICES_FILE is no google-services\.json: "scripts"/],
  [{ GOOGLE_SERVICES_FILE: "README.md" }, /^GOOGLE_SERVICES_FILE is no google-services\.json/],
  [{ GOOGLE_SERVICES_FILE: "package.json" }, /^GOOGLE_SERVICES_FILE is no google-services\.json/],
])("refuses %j in one line", (given, told) => {
  expect(() => settingsOf({ ...SERVICE, ...given })).toThrow(told);
});

test("takes the file of a project for the remote configuration", () => {
  const folder = mkdtempSync(join(tmpdir(), "google-services-"));
  const GOOGLE_SERVICES_FILE = join(folder, "google-services.json");
  const project = { project_info: { project_id: "tv" }, client: [{ client_info: {} }] };
  writeFileSync(GOOGLE_SERVICES_FILE, JSON.stringify(project));
  expect(settingsOf({ ...SERVICE, GOOGLE_SERVICES_FILE })).toEqual({ ...SERVICE, GOOGLE_SERVICES_FILE });
  rmSync(folder, { recursive: true });
});

test("takes hosts as the remote configuration compares them with addresses", () => {
  const ALLOWED_AD_HOSTS = "Ads-2.example:8443";
  const allowedHosts = [settingsOf({ ...SERVICE, ALLOWED_AD_HOSTS }).ALLOWED_AD_HOSTS ?? ""];
  const tag = "https://ads-2.example:8443/tag?a=1";
  expect(resolveTagUrl(tag, { environment: "prod", allowedHosts })).toBe(tag);
});

test("knows the environments that the remote configuration has", () => {
  for (const APP_ENV of ENVIRONMENTS) expect(settingsOf({ ...SERVICE, APP_ENV })).toMatchObject({ APP_ENV });
});
