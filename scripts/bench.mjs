// `npm run bench`: the speed figures. Each file of `scripts/bench` measures one area and returns rows of name and figure.
import { readdirSync } from "node:fs";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import {
  buildClient,
  buildContent,
  buildMedia,
  findChromium,
  installPackages,
  ROOT,
  runSteps,
  say,
} from "./steps.mjs";

await runSteps(installPackages, findChromium, buildContent, buildMedia, buildClient);

const wanted = process.argv.slice(2);
const folder = join(ROOT, "scripts", "bench");
for (const file of readdirSync(folder).filter((name) => name.endsWith(".mjs"))) {
  const area = file.replace(".mjs", "");
  if (wanted.length > 0 && !wanted.includes(area)) continue;
  say(`\n${area}`);
  const { default: measure } = await import(pathToFileURL(join(folder, file)));
  for (const [name, figure] of await measure()) {
    console.log(`${name.padEnd(60)} ${typeof figure === "number" ? figure.toFixed(1) : figure}`);
  }
}
