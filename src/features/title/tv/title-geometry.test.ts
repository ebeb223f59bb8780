import { describe, expect, it } from "vitest";
import { buttonWidth, titleGeometry } from "./title-geometry";
import { titleStack } from "./title-stack";

const FEW = ["Play", "My list"];
const MANY = ["Resume S1 E2", "Restart", "Episodes", "My list", "Audio & subtitles"];
const TV = { width: 1920, height: 1080 };

describe("titleGeometry", () => {
  it.each([
    [TV, FEW, {}, { scale: 1, infoWidth: 920, headMinHeight: 0, art: { width: 860, height: 484 } }, "beside"],
    [TV, MANY, {}, { infoWidth: 920, headMinHeight: 484 }, "below"],
    [TV, MANY, { art: false }, { infoWidth: 920, headMinHeight: 0 }, "beside"],
    [
      { width: 1280, height: 720 },
      FEW,
      {},
      { inset: 64, infoWidth: 614, art: { width: 573, height: 322 } },
      "beside",
    ],
    [undefined, FEW, {}, { scale: 1, window: TV }, "beside"],
    [{ width: 0, height: 0 }, FEW, {}, { scale: 1, window: TV }, "beside"],
  ])("in %o with the actions %o and %o", (window, labels, options, measures, placement) => {
    const geometry = titleGeometry(window, labels, options);
    expect(geometry).toMatchObject(measures);
    expect(geometry.actions.placement).toBe(placement);
  });

  it("lets a long row of actions run under the art", () => {
    const { actions } = titleGeometry(TV, MANY);
    expect(actions.maxWidth).toBe(1728);
    expect(Math.round(actions.width)).toBe(1244);
  });
});

it("counts a letter of two code units once", () => {
  expect(buttonWidth("👍")).toBe(buttonWidth("a"));
});

describe("titleStack", () => {
  it("keeps actions that don't fit beside the art under it", () => {
    const { art, info, actions, after } = titleStack(titleGeometry(TV, MANY), { name: "Harbour" });
    expect(art).toEqual({ x: 1060, y: 0, w: 860, h: 484 });
    expect(info).toEqual({ x: 96, y: 96, w: 920, h: 76 + 32 + 34 });
    expect(actions.y).toBe(484 + 40);
    expect(after).toBe(484 + 40 + 64 + 32);
  });

  it("gives a text no more than its lines", () => {
    const long = "word ".repeat(200);
    const { info, languages, actions } = titleStack(titleGeometry(TV, FEW), {
      name: long,
      synopsis: long,
      languages: long,
    });
    expect(info.h).toBe(152 + 34 + 144 + 60 + 3 * 32);
    expect(languages).toEqual({ x: 96, y: 96 + info.h - 60, w: 920, h: 60 });
    expect(actions.y).toBe(96 + info.h + 40);
  });
});
