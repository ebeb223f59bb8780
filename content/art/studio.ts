/*
 * Keeps a folder of drawn art in step with a list of jobs and redraws only what is out of date.
 * Each job is hashed together with the source of all files below this folder and compared with the
 * ledger, drawn.json. Matches are carried over, and the rest go on a stack shared by forked worker
 * processes. A worker gets one job at a time, and its answer goes into the new ledger before the
 * next job is sent.
 */
import { fork } from "node:child_process";
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { availableParallelism } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { sha256 } from "../ids";
import type { ArtJob } from "./plan";
import type { Drawn } from "./worker";

const HERE = dirname(fileURLToPath(import.meta.url));

/** What was drawn last time, and from what, by art id. */
type Ledger = Record<string, { inputs: string; images: Drawn }>;

/** Empty after a run that broke off as it wrote: everything is drawn again. */
function ledgerIn(file: string): Ledger {
  // A missing ledger, as on a first run, ends in the catch as well.
  try {
    return JSON.parse(readFileSync(file, "utf8"));
  } catch {
    return {};
  }
}

/**
 * Sorted by name because the hash in brushes depends on the order of the files.
 */
const filesBelow = (folder: string): string[] =>
  readdirSync(folder, { withFileTypes: true })
    .sort((one, other) => (one.name < other.name ? -1 : 1))
    .flatMap((entry) => {
      const path = join(folder, entry.name);
      return entry.isDirectory() ? filesBelow(path) : [path];
    });

/**
 * An edit to any file below this folder changes this hash and so makes every job due.
 */
const brushes = () =>
  sha256(
    filesBelow(HERE)
      .map((file) => readFileSync(file, "utf8"))
      .join("\n"),
  );

export interface StudioReport {
  images: Record<string, Drawn>;
  /**
   * How many jobs were due in this run; 0 if all were kept.
   */
  drawn: number;
}

/** Draws what has changed since the last time into `folder`, on every core, and answers all images by art id. */
export async function drawAll(
  jobs: readonly ArtJob[],
  folder: string,
  onProgress: (done: number, of: number) => void,
): Promise<StudioReport> {
  const ledger = join(folder, "drawn.json");
  const before = ledgerIn(ledger);
  const tools = brushes();
  const after: Ledger = {};
  const due: { job: ArtJob; inputs: string }[] = [];
  for (const job of jobs) {
    const inputs = sha256(`${tools}${JSON.stringify(job)}`);
    const known = before[job.id];
    // Equal inputs are not enough: if the art's own entry in the folder has been deleted, it must
    // be drawn again.
    if (known?.inputs === inputs && existsSync(join(folder, job.id))) after[job.id] = known;
    else due.push({ job, inputs });
  }
  // Has to come before readdirSync, which throws on a folder that does not exist.
  mkdirSync(folder, { recursive: true });
  // The ledger lies beside the art, so without its name here the sweep below would delete it.
  const wanted = new Set([...jobs.map(({ id }) => id), "drawn.json"]);
  for (const name of readdirSync(folder)) {
    if (!wanted.has(name)) rmSync(join(folder, name), { recursive: true });
  }

  const total = due.length;
  let done = 0;
  const save = () => writeFileSync(ledger, JSON.stringify(after));
  // A run that is broken off keeps what it has drawn.
  const saveEvery = 40;
  // One worker's life: it is sent a job, answers, and gets the next until the stack is empty.
  // Disconnecting closes its channel so that it can exit, and only exit code 0 counts as success.
  const work = () =>
    new Promise<void>((resolve, reject) => {
      const worker = fork(join(HERE, "worker.ts"));
      let current = due.pop();
      const next = () => {
        if (current) worker.send({ job: current.job, folder });
        else worker.disconnect();
      };
      worker.on("message", (images: Drawn) => {
        if (current) after[current.job.id] = { inputs: current.inputs, images };
        done += 1;
        if (done % saveEvery === 0) save();
        onProgress(done, total);
        current = due.pop();
        next();
      });
      worker.on("error", reject);
      worker.on("exit", (code) =>
        code === 0 ? resolve() : reject(new Error(`A painter ended with ${code}`)),
      );
      next();
    });
  // With 8 cores and 3 due jobs, 3 workers start; with none due, none start and this resolves at
  // once.
  await Promise.all(Array.from({ length: Math.min(availableParallelism(), total) }, work));
  // Covers the jobs since the last multiple of 40, and drops entries of jobs no longer listed.
  save();
  return { images: Object.fromEntries(jobs.map(({ id }) => [id, after[id]?.images ?? {}])), drawn: total };
}
