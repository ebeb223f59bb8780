import { expect, it } from "vitest";
import { playTarget, resumeTarget } from "./play-target";

it("names a place only where one was chosen or reached", () => {
  const of = (extra?: object) => ({ name: "Player", params: { titleId: "e2" }, ...(extra && { extra }) });
  expect(playTarget("e2")).toEqual(of());
  expect(playTarget("e2", 0)).toEqual(of({ startSec: 0 }));
  expect(resumeTarget("e2", 600)).toEqual(of({ startSec: 600, isDue: true }));
  expect(resumeTarget("e2", 0)).toEqual(of({ isDue: true }));
});
