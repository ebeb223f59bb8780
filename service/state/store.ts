import { existsSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { DATA_FORMAT, type ServiceData } from "./records";
import { seedData } from "./seed";

const SAVE_AFTER_MS = 200;

export interface Store {
  /** Changed in place by the endpoints; `changed` is called after anything that may have. */
  readonly data: ServiceData;
  changed(): void;
  reset(): void;
  save(): void;
}

function stored(file: string): ServiceData | null {
  if (!existsSync(file)) return null;
  const data: ServiceData = JSON.parse(readFileSync(file, "utf8"));
  return data.format === DATA_FORMAT ? data : null;
}

/** Keeps everything in memory and, with a file, over restarts. */
export function createStore(file?: string): Store {
  let data = (file && stored(file)) || seedData();
  let written = "";
  let timer: NodeJS.Timeout | null = null;

  function save() {
    if (timer) clearTimeout(timer);
    timer = null;
    if (!file) return;
    const text = JSON.stringify(data);
    if (text === written) return;
    const unfinished = `${file}.${process.pid}.new`;
    writeFileSync(unfinished, text, { mode: 0o600 });
    renameSync(unfinished, file);
    written = text;
  }

  return {
    get data() {
      return data;
    },
    changed() {
      timer ??= setTimeout(save, SAVE_AFTER_MS).unref();
    },
    reset() {
      data = seedData();
      save();
    },
    save,
  };
}
