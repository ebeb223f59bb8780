import { test } from "@playwright/test";
import { findChromium } from "../../scripts/steps.mjs";

test("there is a browser", async () => {
  test.setTimeout(600_000);
  await findChromium();
});
