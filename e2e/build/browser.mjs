import { test } from "@playwright/test";
import { buildClient } from "../../scripts/steps.mjs";

test("the client for browsers is up to date", async () => {
  test.setTimeout(600_000);
  await buildClient();
});
