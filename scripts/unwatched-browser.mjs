// A browser that nobody looks into. The test driver has pages note where each error and request came from, for which
// they parse their scripts a second time: a start then takes a fifth longer than it does for a viewer.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const FLAGS = [
  "--headless",
  "--remote-debugging-pipe",
  "--no-first-run",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-quic",
  // As root it wouldn't start otherwise.
  ...(process.getuid?.() === 0 ? ["--no-sandbox"] : []),
];

/** Sends a command of the browser's own protocol and returns its result. Messages end with a zero. */
function commandsTo(browser) {
  const [, , , requests, responses] = browser.stdio;
  const waiting = new Map();
  let lastId = 0;
  let unread = "";
  responses.setEncoding("utf8").on("data", (text) => {
    const messages = (unread + text).split("\0");
    unread = messages.pop();
    for (const message of messages.map((each) => JSON.parse(each))) waiting.get(message.id)?.(message);
  });
  return async (method, params = {}, sessionId = undefined) => {
    lastId += 1;
    const id = lastId;
    requests.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    const { result, error } = await new Promise((resolve) => waiting.set(id, resolve));
    if (error) throw new Error(`${method}: ${error.message}`);
    return result;
  };
}

/** Returns what `use` does with a function that opens a tab. Its tabs share their storage, and keep no compiled code. */
export async function inUnwatchedBrowser(executablePath, use) {
  const profile = mkdtempSync(join(tmpdir(), "bench-"));
  const browser = spawn(executablePath, [...FLAGS, `--user-data-dir=${profile}`], {
    stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"],
  });
  const send = commandsTo(browser);
  try {
    const { browserContextId } = await send("Target.createBrowserContext");
    return await use(async () => {
      const { targetId } = await send("Target.createTarget", { url: "about:blank", browserContextId });
      const { sessionId } = await send("Target.attachToTarget", { targetId, flatten: true });
      return {
        send: (method, params) => send(method, params, sessionId),
        close: () => send("Target.closeTarget", { targetId }),
      };
    });
  } finally {
    await Promise.all([once(browser, "exit"), send("Browser.close")]);
    rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
  }
}
