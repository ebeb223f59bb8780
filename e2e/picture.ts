import { type Application, expect } from "./scenario";

/** A guest's film may have ads before it, which take their time. */
const FILM_BEGINS = { timeout: 40_000 };

export const positionOf = ({ page }: Application): Promise<number> =>
  page.evaluate(() => document.querySelector("video")?.currentTime ?? 0);

/** Where the picture was at a moment, in ms. */
export interface Place {
  sec: number;
  at: number;
}

export async function placeOf(app: Application): Promise<Place> {
  const at = Date.now();
  return { at, sec: await positionOf(app) };
}

/** The picture moves, wherever it began. */
export async function expectPlaying(app: Application) {
  await expect.poll(() => positionOf(app), FILM_BEGINS).toBeGreaterThan(0);
  const start = await positionOf(app);
  await expect.poll(() => positionOf(app), FILM_BEGINS).toBeGreaterThan(start + 1);
}

export const seekToLastSecond = ({ page }: Application) =>
  expect(() =>
    page.locator("video").evaluate((video: HTMLVideoElement) => {
      // Throws until the duration is known.
      video.currentTime = video.duration - 1;
    }),
  ).toPass();

/** The last second plays, and a little time passes. */
export async function playToEnd(app: Application) {
  const { page } = app;
  const video = page.locator("video");
  await seekToLastSecond(app);
  await expect.poll(() => video.evaluate((element: HTMLVideoElement) => element.ended)).toBe(true);
  await page.waitForTimeout(500);
}

/** The picture goes on from a place, and has come no further than it could since. */
export function expectNear(app: Application, place: Place | number) {
  const { sec, at } = typeof place === "number" ? { sec: place, at: Date.now() } : place;
  const strayed = async () => {
    const aheadSec = (await positionOf(app)) - sec;
    return Math.max(-aheadSec, aheadSec - (Date.now() - at) / 1000);
  };
  return expect.poll(strayed, { ...FILM_BEGINS, intervals: [200] }).toBeLessThan(5);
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
