import { mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { setTimeout as wait } from "node:timers/promises";

const LOOK_AGAIN_MS = 500;
const TAKING_MAX_MS = 5000;

function isRunning(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return true;
  } catch {
    return false;
  }
}

/** Whether the holder is gone. One that is taking its turn has yet to write its number; a power cut leaves none. */
function isLeftBehind(file: string): boolean {
  try {
    const holder = Number(readFileSync(file, "utf8"));
    return holder ? !isRunning(holder) : Date.now() - statSync(file).mtimeMs > TAKING_MAX_MS;
  } catch {
    return false;
  }
}

function take(file: string): boolean {
  try {
    writeFileSync(file, String(process.pid), { flag: "wx" });
    return true;
  } catch {
    return false;
  }
}

/** Runs `work` once no other process holds `file`: `npm start` and `npm test` may both want the same pictures. */
export async function inTurn<T>(file: string, work: () => Promise<T>): Promise<T> {
  mkdirSync(dirname(file), { recursive: true });
  let told = false;
  while (!take(file)) {
    if (isLeftBehind(file)) {
      rmSync(file, { force: true });
      continue;
    }
    if (!told) console.log("Another run is at work on the content. Waiting for it …");
    told = true;
    await wait(LOOK_AGAIN_MS);
  }
  const release = () => rmSync(file, { force: true });
  process.once("exit", release);
  try {
    return await work();
  } finally {
    release();
    process.off("exit", release);
  }
}
