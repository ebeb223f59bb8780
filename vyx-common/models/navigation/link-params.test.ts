import { expect, it } from "vitest";
import { paramsForLink, paramsFromLink } from "./link-params";

it.each([
  ["Player", { titleId: "7", startSec: "90.5", live: "true" }, { titleId: "7", startSec: 90.5, live: true }],
  ["Player", { titleId: "t1", startSec: "soon", live: "yes" }, { titleId: "t1" }],
  ["Player", { titleId: "t1", startSec: "" }, { titleId: "t1" }],
  ["LivePlayer", { channelId: "c1", startOver: "false" }, { channelId: "c1", startOver: false }],
  ["Verify", { challengeId: "c1", destination: "viewer@example.com" }, undefined],
  ["Password", { challengeId: "c1", destination: "viewer@example.com" }, { challengeId: "c1" }],
  ["ResetPassword", { challengeId: "" }, undefined],
  ["Home", { device: "tv" }, undefined],
])("%s reads %o as %o", (name, given, params) => {
  expect(paramsFromLink(name, given)).toEqual(params);
});

it("shows in an address only what a link may say", () => {
  const step = { challengeId: "c1", destination: "viewer@example.com" };
  expect(paramsForLink("Verify", step)).toBeUndefined();
  expect(paramsForLink("CreateAccount", step)).toBeUndefined();
  const play = { titleId: "t1", startSec: 90, live: undefined, chain: 2 };
  expect(paramsForLink("Player", play)).toEqual({ titleId: "t1", startSec: 90 });
});
