/*
 * Checks that the environment is read from the JSON record in the page, and that a record without
 * a usable `bffBaseUrl` makes `appEnv` throw.
 */
import { beforeEach, expect, test } from "vitest";
import { appEnv, firebaseConfigured } from "./environment";

const MISSING = "No extra.env in the app config (app.config)";

function build(record: string) {
  document.body.innerHTML = `<script id="build-config" type="application/json">${record}</script>`;
}

// `ios` holds the string "true" on purpose: `firebaseConfigured` accepts nothing but the boolean,
// so it must report false here.
beforeEach(() => build('{"env":{"bffBaseUrl":"http://api"},"firebase":{"android":true,"ios":"true"}}'));

test("the page's own record wins", () => {
  expect(appEnv().bffBaseUrl).toBe("http://api");
  expect([firebaseConfigured("android"), firebaseConfigured("ios"), firebaseConfigured("web")]).toEqual([
    true,
    false,
    false,
  ]);
});

test.each(["{}", '{"env":{}}', '{"env":{"bffBaseUrl":""}}', "null", "{"])("%s stops the start", (record) => {
  build(record);
  expect(appEnv).toThrow(MISSING);
  expect(firebaseConfigured("android")).toBe(false);
});
