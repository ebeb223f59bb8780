import { type Application, expect } from "./scenario";

export const positionOf = ({ page }: Application): Promise<number> =>
  page.evaluate(() => document.querySelector("video")?.currentTime ?? 0);

/** The picture moves, wherever it began. */
export async function expectPlaying(app: Application) {
  await expect.poll(() => positionOf(app)).toBeGreaterThan(0);
  const start = await positionOf(app);
  await expect.poll(() => positionOf(app)).toBeGreaterThan(start + 1);
}

/** The picture is there before its time has moved on much. */
export const expectNear = (app: Application, sec: number) =>
  expect
    .poll(async () => Math.abs((await positionOf(app)) - sec), { intervals: [200], timeout: 20_000 })
    .toBeLessThan(5);
