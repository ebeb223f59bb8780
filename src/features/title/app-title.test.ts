import "vyx-common/brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "vyx-common/i18n";
import { episode, titlePage } from "../../../vyx-common/models/title/title.fixture";
import { episodeRow, primaryAction, relatedItems, shareMessage } from "./app-title";

const t = translator("en");

it("leads to the application's routes", () => {
  const resume = { positionSec: 90, durationSec: 600 };
  expect(primaryAction(titlePage({ resume }), undefined, t)).toMatchObject({
    target: { name: "Player", params: { titleId: "t1", startSec: 90 } },
    startOver: { name: "Player", params: { titleId: "t1", startSec: 0 } },
  });
  const still = { still16x9: { url: "/still" } };
  const watched = episodeRow(episode(1, { state: "watched", artwork: still }), undefined, "en", t);
  expect(watched.target?.params).toEqual({ titleId: "e1" });
  expect(watched).not.toHaveProperty("still");
  expect(relatedItems(titlePage(), [titlePage({ id: "t2" })], t)[0]?.target.params).toEqual({
    titleId: "t2",
  });
});

it("shares a link that opens the title", () => {
  expect(shareMessage({ id: "a b", name: "Harbour" }, t)).toBe(
    "Watch Harbour on Pandovira: pandovira://title/a%20b",
  );
});
