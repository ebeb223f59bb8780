import "vyx-common/brand/pandovira";
import { expect, test } from "vitest";
import { isHome, placeAfterSessionEnd } from "./place-after-session-end";

const tabs = (focused: number) => ({
  name: "Tabs",
  key: "Tabs-1",
  params: { screen: "Live" },
  state: {
    index: focused,
    routes: [
      { name: "Home", key: "Home-1" },
      { name: "Search", key: "Search-1", params: { genre: "drama" } },
      { name: "Account", key: "Account-1" },
    ],
  },
});
const title = { name: "Title", key: "Title-1", params: { titleId: "t1" } };
const HOME = { index: 0, routes: [{ name: "Tabs" }] };

test("a guest goes on where the service ended the session, in the tab that was open", () => {
  const left = { index: 2, routes: [tabs(1), { name: "MyStuff" }, title] };
  expect(placeAfterSessionEnd(left, "server", "guest")).toEqual({
    index: 1,
    routes: [
      {
        name: "Tabs",
        state: {
          index: 1,
          routes: [{ name: "Home" }, { name: "Search", params: { genre: "drama" } }, { name: "Account" }],
        },
      },
      { name: "Title", params: { titleId: "t1" } },
    ],
  });
});

test.each([
  { why: "the tab was personal", left: { routes: [tabs(2), { name: "MyStuff" }] }, place: HOME },
  { why: "nothing is left of the stack", left: { routes: [{ name: "Profiles" }] }, place: HOME },
  { why: "a link had opened a page alone", left: { routes: [title] }, place: HOME },
  { why: "the viewer signed out", left: { routes: [tabs(1), title] }, endedBy: "viewer", place: HOME },
  { why: "guest mode is off", left: { routes: [tabs(1)] }, stage: "signed-out", place: null },
] as const)("nothing is restored when $why", ({ left, place, ...ended }) => {
  const { endedBy, stage } = { endedBy: "server", stage: "guest", ...ended } as const;
  const answer = placeAfterSessionEnd(left, endedBy, stage);
  expect(answer).toEqual(place);
  expect(answer === null || isHome(answer)).toBe(true);
});
