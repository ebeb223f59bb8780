import { expect, test } from "vitest";
import { modalOnTop, routeOnTop } from "./routes-on-top";

test.each([
  ["no stack yet", undefined, false, false],
  ["the tabs alone", ["Tabs"], false, false],
  ["signing in as the first screen", ["SignIn"], false, false],
  ["a film that a link has opened", ["Player"], true, true],
  ["a channel that a link has opened", ["LivePlayer"], true, true],
  ["a match that a link has opened", ["Watch"], false, true],
  ["a page", ["Tabs", "Title"], false, true],
  ["the first profile's form", ["Tabs", "FirstProfile"], false, true],
  ["the player above a page", ["Tabs", "Title", "Player"], true, true],
  ["a page above the player", ["Tabs", "Player", "Title"], true, true],
])("%s", (_, names, modal, route) => {
  const state = names && { routes: names.map((name) => ({ name })) };
  expect([modalOnTop(state), routeOnTop(state)]).toEqual([modal, route]);
});
