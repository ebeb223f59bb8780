// A television for the benchmarks: the client in a browser with a service of its own, and a processor as slow as a box's.
import { chromium } from "@playwright/test";
import { tsImport } from "tsx/esm/api";

const SLOWDOWN = 4;
const WINDOW = { width: 1920, height: 1080 };

export const percentile = (values, share) =>
  values.toSorted((one, other) => one - other)[Math.ceil(values.length * share) - 1] ?? Number.NaN;
export const median = (values) => percentile(values, 0.5);

/** From now on the page has to do with the processor of a television box. */
export async function slowDown(page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
}

/** Answers what `measure` does with a service and a browser whose viewer is signed in. */
export async function onTelevision(measure) {
  const { startService } = await tsImport("../service/start.ts", import.meta.url);
  const clientDir = process.env.CLIENT_DIR;
  const service = await startService({
    apiPort: 0,
    mediaPort: 0,
    clientPort: 0,
    ...(clientDir && { clientDir }),
  });
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH ?? "/usr/bin/chromium",
    args: ["--autoplay-policy=no-user-gesture-required"],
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
    const context = await browser.newContext({ viewport: WINDOW });
    return await measure({ service, control, context });
  } finally {
    await browser.close();
    await service.stop();
  }
}
