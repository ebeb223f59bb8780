import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, it } from "vitest";
import { testService } from "../testing/test-service";

const service = testService();

it("serves generated files whole or in the ranges that a player requests", async () => {
  writeFileSync(join(service.folder, "clip.mp4"), "0123456789");
  const get = async (range?: string) => {
    const answer = await fetch(`${service.urls().mediaUrl}/media/clip.mp4`, {
      headers: range ? { range } : {},
    });
    return [answer.status, answer.headers.get("content-range"), await answer.text()];
  };
  expect(await get()).toEqual([200, null, "0123456789"]);
  expect(await get("bytes=2-4")).toEqual([206, "bytes 2-4/10", "234"]);
  expect(await get("bytes=7-")).toEqual([206, "bytes 7-9/10", "789"]);
  expect(await get("bytes=-2")).toEqual([206, "bytes 8-9/10", "89"]);
  expect(await get("bytes=10-")).toEqual([416, "bytes */10", ""]);
  expect((await fetch(`${service.urls().mediaUrl}/media/..%2f..%2fetc%2fpasswd`)).status).toBe(404);
});
