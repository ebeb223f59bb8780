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

/** A touch on one of the phone player's controls, which another brings back once they have gone. */
export const tapInPlayer = (phone: Application, testID: string, share = 0.5) =>
  expect(async () => {
    const control = phone.byId(testID);
    if (await control.isHidden()) await phone.byId("player-surface").tap();
    const { width = 0, height = 0 } = (await control.boundingBox()) ?? {};
    await control.tap({ position: { x: width * share, y: height / 2 }, timeout: 3000 });
  }).toPass({ timeout: 30_000 });
