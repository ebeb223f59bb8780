// How soon the television's home can be used when the application starts with what an earlier start has left.
import { setTimeout as wait } from "node:timers/promises";
import { CHROMIUM, median, SLOWDOWN, WINDOW, withService } from "../television.mjs";
import { inUnwatchedBrowser } from "../unwatched-browser.mjs";

const STARTS = 7;
/** A page that is asked while it starts is held up. */
const UNDISTURBED_MS = 4000;

/** Notes when a control of the home had focus, and when the launch screen over it had faded away. */
function watch() {
  window.started = new Promise((done) => {
    let focused;
    const look = () => {
      if (document.activeElement?.dataset.testid?.startsWith("tv.TvHome.")) focused ??= performance.now();
      if (focused && !document.querySelector("[data-testid=launch]"))
        done({ focused, uncovered: performance.now() });
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
}

async function start({ send, close }, url) {
  await send("Page.enable");
  await send("Page.addScriptToEvaluateOnNewDocument", { source: `(${watch})()` });
  await send("Emulation.setDeviceMetricsOverride", { ...WINDOW, deviceScaleFactor: 1, mobile: false });
  await send("Emulation.setFocusEmulationEnabled", { enabled: true });
  await send("Emulation.setCPUThrottlingRate", { rate: SLOWDOWN });
  await send("Page.navigate", { url });
  await wait(UNDISTURBED_MS);
  const asked = { expression: "window.started", awaitPromise: true, returnByValue: true };
  const { result } = await send("Runtime.evaluate", asked);
  await close();
  return result.value;
}

export default () =>
  withService(({ service }) =>
    inUnwatchedBrowser(CHROMIUM, async (openTab) => {
      // The first start has nothing to begin with.
      await start(await openTab(), service.clientUrl);
      const starts = [];
      while (starts.length < STARTS) starts.push(await start(await openTab(), service.clientUrl));
      return [
        ["second start to the first focus, ms", median(starts.map(({ focused }) => focused))],
        ["and until the launch screen has faded, ms", median(starts.map(({ uncovered }) => uncovered))],
      ];
    }),
  );
