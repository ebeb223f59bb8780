import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, beforeEach } from "vitest";
import type { ServiceOptions } from "../options";
import { type RunningService, startService } from "../start";
import { createTestDevice, type DeviceOptions } from "./device";
import { FIXTURE_NOW, fixtureRelease } from "./release";

/** A service of the test file's own, on free ports, as it was at the start for every test. */
export function testService(options: ServiceOptions = {}) {
  const folder = mkdtempSync(join(tmpdir(), "service-"));
  let running: RunningService | undefined;
  let now = Date.parse(FIXTURE_NOW);
  const urls = () => {
    if (!running) throw new Error("The service runs inside of tests only");
    return running;
  };

  async function control<Result = unknown>(method: string, path: string, body?: unknown): Promise<Result> {
    const answer = await fetch(`${urls().apiUrl}/control/${path}`, { method, body: JSON.stringify(body) });
    if (!answer.ok) throw new Error(`${method} /control/${path}: ${answer.status} ${await answer.text()}`);
    return (answer.status === 204 ? undefined : await answer.json()) as Result;
  }

  beforeAll(async () => {
    const releaseFile = join(folder, "release.json");
    writeFileSync(releaseFile, JSON.stringify(fixtureRelease));
    running = await startService({
      apiPort: 0,
      mediaPort: 0,
      clientPort: 0,
      releaseFile,
      mediaDir: folder,
      clientDir: folder,
      now: () => now,
      ...options,
    });
  });
  beforeEach(async () => {
    now = Date.parse(FIXTURE_NOW);
    await control("POST", "reset");
  });
  afterAll(async () => {
    await running?.stop();
    rmSync(folder, { recursive: true });
  });

  return {
    folder,
    urls,
    control,
    pass(seconds: number) {
      now += seconds * 1000;
    },
    device: (device: DeviceOptions = {}) => createTestDevice(urls().apiUrl, { now: () => now, ...device }),
  };
}
