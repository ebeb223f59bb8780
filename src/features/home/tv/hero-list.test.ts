import "vyx-common/brand/pandovira";
import { expect, it, vi } from "vitest";
import { translator } from "vyx-common/i18n";
import type { HomeHero } from "vyx-common/models/home";
import { heroListButton, heroTitleId, pressHeroList } from "./hero-list";

const t = translator("en");
const hero: HomeHero = { title: "Nour", meta: "", badges: [], titleTarget: { name: "Title" } };

it("is about the first title that the hero leads to", () => {
  const primary = { label: "Play", target: { name: "Player", params: { titleId: "b" } } } as const;
  expect(heroTitleId(hero)).toBeUndefined();
  expect(heroTitleId({ ...hero, primary })).toBe("b");
  expect(heroTitleId({ ...hero, primary, titleTarget: { name: "Title", params: { titleId: "a" } } })).toBe(
    "a",
  );
});

it("says what a press will do, and what it did", () => {
  expect(heroListButton(hero, false, t)).toMatchObject({
    icon: "plus",
    accessibilityLabel: "Add Nour to My list",
  });
  expect(heroListButton(hero, true, t)).toMatchObject({ icon: "check", selected: true });
  const toggle = vi.fn().mockReturnValueOnce(true).mockReturnValueOnce(false);
  expect([pressHeroList("a", toggle), pressHeroList("a", toggle), pressHeroList(undefined, toggle)]).toEqual([
    "title.myListAdded",
    "title.myListRemoved",
    undefined,
  ]);
  expect(toggle).toHaveBeenCalledTimes(2);
});
