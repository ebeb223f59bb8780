import { type Application, expect } from "./scenario";

export const positionOf = ({ page }: Application): Promise<number> =>
  page.evaluate(() => document.querySelector("video")?.currentTime ?? 0);

/** The picture is there before its time has moved on much. */
export const expectNear = (app: Application, sec: number) =>
  expect
    .poll(async () => Math.abs((await positionOf(app)) - sec), { intervals: [200], timeout: 20_000 })
    .toBeLessThan(5);
