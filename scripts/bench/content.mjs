// How long a large release is checked before anything reads it, in the browser.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { chromium } from "@playwright/test";
import { build } from "esbuild";
import { GENERATED, ROOT } from "../steps.mjs";
import { CHROMIUM } from "../television.mjs";

const TITLES = 20_000;

async function validatorScript() {
  const { outputFiles } = await build({
    entryPoints: [join(ROOT, "vyx-common/models/content/validate-release.ts")],
    bundle: true,
    write: false,
    globalName: "content",
  });
  return outputFiles[0].text;
}

/** Repeats the release's records until it has `count` titles with as many pictures and twice the episodes. */
function validationTime({ text, count }) {
  const repeated = (table, length) => {
    const records = Object.entries(table);
    const copy = (_, at) => [`${records[at % records.length][0]}-${at}`, records[at % records.length][1]];
    return Object.fromEntries([...records, ...Array.from({ length: length - records.length }, copy)]);
  };
  const release = JSON.parse(text);
  const large = {
    ...release,
    titles: repeated(release.titles, count),
    series: repeated(release.series, count / 2),
    episodes: repeated(release.episodes, count * 2),
    art: repeated(release.art, count),
    search: { ...release.search, titles: repeated(release.search.titles, count) },
  };
  const document = JSON.parse(JSON.stringify(large));
  const from = performance.now();
  const { errors } = window.content.validateRelease(document);
  if (errors.length > 0) throw new Error(errors[0]);
  return performance.now() - from;
}

export default async function content() {
  const text = readFileSync(join(GENERATED, "content", "release.json"), "utf8");
  const browser = await chromium.launch({ executablePath: CHROMIUM });
  try {
    const page = await browser.newPage();
    await page.addScriptTag({ content: await validatorScript() });
    return [
      [`validateRelease of ${TITLES} titles`, await page.evaluate(validationTime, { text, count: TITLES })],
    ];
  } finally {
    await browser.close();
  }
}
