import { type Application, expect } from "./scenario";

export const positionOf = ({ page }: Application): Promise<number> =>
  page.evaluate(() => document.querySelector("video")?.currentTime ?? 0);

/** The picture moves, wherever it began. */
export async function expectPlaying(app: Application) {
  await expect.poll(() => positionOf(app)).toBeGreaterThan(0);
  const start = await positionOf(app);
  await expect.poll(() => positionOf(app)).toBeGreaterThan(start + 1);
}

/** The picture goes on from a place, and has come no further than it could since. */
export function expectNear(app: Application, sec: number) {
  const startedAt = Date.now();
  const strayed = async () => {
    const aheadSec = (await positionOf(app)) - sec;
    return Math.max(-aheadSec, aheadSec - (Date.now() - startedAt) / 1000);
  };
  return expect.poll(strayed, { intervals: [200], timeout: 20_000 }).toBeLessThan(5);
}

/** A touch on one of the phone player's controls, which another brings back once they have gone. */
export const tapInPlayer = (phone: Application, testID: string, share = 0.5) =>
  expect(async () => {
    const control = phone.byId(testID);
    const soon = { timeout: 5000 };
    if (await control.isHidden()) await phone.byId("player-surface").tap(soon);
    const { width = 0, height = 0 } = (await control.boundingBox(soon)) ?? {};
    await control.tap({ ...soon, position: { x: width * share, y: height / 2 } });
  }).toPass({ timeout: 30_000 });
