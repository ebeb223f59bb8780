import { describe, expect, it } from "vitest";
import { parsePath } from "../../unused/navigation/parse-path";
import { linkingFor } from "./links";

describe("parsePath", () => {
  it.each([
    ["/", "Home", {}],
    ["/live", "Live", {}],
    ["/live/c1", "LivePlayer", { channelId: "c1" }],
    ["account//settings/", "Settings", {}],
    ["/title/a%2Fb#top", "Title", { titleId: "a/b" }],
    ["/profiles/p1/pin", "ProfilePin", { profileId: "p1" }],
    ["/title/%E0%A4%A", "NotFound", {}],
    ["/title", "NotFound", {}],
    ["/*", "NotFound", {}],
  ])("%s is %s with %o", (path, name, params) => {
    expect(parsePath(path)).toEqual({ name, params, query: {} });
  });

  it("reads the pairs of a query that decode", () => {
    expect(parsePath("/signin?mode=phone&x=%E0&returnTo=%2Fa%3Fb=c&&flag").query).toEqual({
      mode: "phone",
      returnTo: "/a?b=c",
      flag: "",
    });
  });
});

it("links every route and tab under the brand's scheme", () => {
  const { prefixes, config } = linkingFor("pandovira");
  expect(prefixes).toEqual(["pandovira://"]);
  expect(Object.keys(config.screens)).toHaveLength(29);
  expect(config.screens).toMatchObject({
    Tabs: {
      screens: { Home: "", Search: "search", Live: "live", Downloads: "downloads", Account: "account" },
    },
    Title: "title/:titleId",
    NotFound: "*",
  });
});
