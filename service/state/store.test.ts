import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, it } from "vitest";
import { startService } from "../start";
import { createTestDevice } from "../testing/device";
import { fixtureRelease } from "../testing/release";

it("what viewers did outlives the service, and no secret is readable in its file", async () => {
  const folder = mkdtempSync(join(tmpdir(), "service-"));
  const releaseFile = join(folder, "release.json");
  const stateFile = join(folder, "state.json");
  writeFileSync(releaseFile, JSON.stringify(fixtureRelease));
  const start = () => startService({ apiPort: 0, mediaPort: 0, clientPort: 0, releaseFile, stateFile });

  const first = await start();
  const device = createTestDevice(first.apiUrl);
  await device.signIn();
  await device.addToMyList("ttl_kite");
  await first.stop();

  expect(readdirSync(folder).sort()).toEqual(["release.json", "state.json"]);
  const written = readFileSync(stateFile, "utf8");
  for (const secret of [...device.stored.values()].filter((value) => value !== "prf_layla")) {
    expect(written).not.toContain(secret);
  }
  expect(written).not.toContain('"1234"');

  const second = await start();
  const restarted = createTestDevice(second.apiUrl, { stored: device.stored });
  expect((await restarted.getMe()).activeProfile?.id).toBe("prf_layla");
  expect((await restarted.getPersonalRow("my-list")).items).toMatchObject([{ id: "ttl_kite" }]);
  await second.stop();
  rmSync(folder, { recursive: true });
});
