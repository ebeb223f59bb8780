import { test } from "@playwright/test";
import { buildAndroid, buildAndroidDevelopment } from "../../scripts/steps.mjs";

test("the bundles for Android are up to date", async () => {
  test.setTimeout(600_000);
  await buildAndroid();
  await buildAndroidDevelopment();
});
