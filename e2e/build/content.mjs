import { test } from "@playwright/test";
import { buildContent, buildMedia } from "../../scripts/steps.mjs";

test("the sample catalogue and its streams are up to date", async () => {
  test.setTimeout(600_000);
  await buildContent();
  await buildMedia();
});
