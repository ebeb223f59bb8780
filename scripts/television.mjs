// A television for the benchmarks: the client in a browser with a service of its own, and a processor as slow as a box's.
import { setTimeout as wait } from "node:timers/promises";
import { chromium } from "@playwright/test";
import { tsImport } from "tsx/esm/api";
import { browserOnPath } from "./steps.mjs";

export const CHROMIUM = browserOnPath();
export const SLOWDOWN = 4;
export const WINDOW = { width: 1920, height: 1080 };

export const percentile = (values, share) =>
  values.toSorted((one, other) => one - other)[Math.ceil(values.length * share) - 1] ?? Number.NaN;
export const median = (values) => percentile(values, 0.5);

/** From now on the page has to do with the processor of a television box. */
export async function slowDown(page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
}

/** Lets the page come to rest and clears away what nobody needs, which takes more than one pass. */
export async function clearAway(devTools) {
  for (let pass = 0; pass < 3; pass += 1) {
    await wait(1000);
    await devTools.send("HeapProfiler.collectGarbage");
  }
}

/** Returns what `measure` does with a service whose next viewer is signed in. */
export async function withService(measure) {
  const { startService } = await tsImport("../service/start.ts", import.meta.url);
  const clientDir = process.env.CLIENT_DIR;
  const service = await startService({
    apiPort: 0,
    mediaPort: 0,
    clientPort: 0,
    ...(clientDir && { clientDir }),
  });
  const control = (method, path, body) =>
    fetch(`${service.apiUrl}/control/${path}`, {
      method,
      headers: { "content-type": "application/json" },
      body: JSON.stringify(body),
    });
  try {
    await control("POST", "sign-in", {
      identifier: "viewer@example.com",
      profileId: "prf_layla",
      handOver: true,
    });
    return await measure({ service, control });
  } finally {
    await service.stop();
  }
}

/** The start in which the television learns who its viewer is, and shows their screens in place of a guest's. */
async function startOnce(context, { clientUrl }) {
  const page = await context.newPage();
  await page.goto(clientUrl);
  await page.waitForFunction(() => /"signedIn":true/.test(localStorage["app.me"]));
  await page.close();
}

/** The same, with a browser that has been started before. */
export const onTelevision = (measure) =>
  withService(async (served) => {
    const browser = await chromium.launch({
      executablePath: CHROMIUM,
      args: ["--autoplay-policy=no-user-gesture-required"],
    });
    try {
      const context = await browser.newContext({ viewport: WINDOW });
      await startOnce(context, served.service);
      return await measure({ ...served, context });
    } finally {
      await browser.close();
    }
  });
