import { readFileSync, writeFileSync } from "node:fs";
import { test } from "@playwright/test";
import { buildOperatorClient } from "../../scripts/steps.mjs";

/** The catalogue of another service: no title of the sample, and far lower numbers. */
function writeRelease() {
  const sample = readFileSync(".run/content/release.json", "utf8");
  const names = Object.values(JSON.parse(sample).titles).map(({ name }) => name);
  const text = names.reduce(
    (renamed, { en, ar }, at) =>
      renamed.replaceAll(en, `Harbour Story ${at}`).replaceAll(ar, `حكاية الميناء ${at}`),
    sample.replaceAll('"ttl_', '"opr_'),
  );
  const release = { ...JSON.parse(text), v: 17, env: "prod" };
  writeFileSync(".run/content/operator-release.json", JSON.stringify(release));
}

test("another service and the client for it are up to date", async () => {
  test.setTimeout(600_000);
  writeRelease();
  await buildOperatorClient();
});
