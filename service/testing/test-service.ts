import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { ServiceOptions } from "../options";
import { startService } from "../start";
import { FIXTURE_NOW, fixtureRelease } from "./release";

/** A service of a test's own, on free ports, with a clock that only the test moves. */
export async function startTestService(options: ServiceOptions = {}) {
  const folder = mkdtempSync(join(tmpdir(), "service-"));
  const releaseFile = join(folder, "release.json");
  writeFileSync(releaseFile, JSON.stringify(fixtureRelease));
  let now = Date.parse(FIXTURE_NOW);
  const service = await startService({
    apiPort: 0,
    mediaPort: 0,
    clientPort: 0,
    releaseFile,
    mediaDir: folder,
    clientDir: folder,
    now: () => now,
    ...options,
  });

  async function control<Result = unknown>(method: string, path: string, body?: unknown): Promise<Result> {
    const answer = await fetch(`${service.apiUrl}/control/${path}`, { method, body: JSON.stringify(body) });
    if (!answer.ok) throw new Error(`${method} /control/${path}: ${answer.status} ${await answer.text()}`);
    return (answer.status === 204 ? undefined : await answer.json()) as Result;
  }

  return {
    ...service,
    folder,
    control,
    now: () => now,
    pass(seconds: number) {
      now += seconds * 1000;
    },
    async stop() {
      await service.stop();
      rmSync(folder, { recursive: true });
    },
  };
}

export type TestService = Awaited<ReturnType<typeof startTestService>>;
