import { describe, expect, it } from "vitest";
import { afterSignIn, type SignInPage, type StageChange, safeReturnTo, signInFollowUp } from "./return-path";

describe("safeReturnTo", () => {
  it.each([
    ["/title/t1?x=1", "/title/t1?x=1"],
    ["/signin", "/"],
    ["/nowhere", "/"],
    ["//evil.test", "/"],
    ["/\\evil.test", "/"],
    ["https://evil.test", "/"],
    ["", "/"],
  ])("%j gives %s", (path, safe) => {
    expect(safeReturnTo(path)).toBe(safe);
  });
});

it("leads back to a match", () => {
  expect(afterSignIn("/watch/m1").routes).toEqual([
    { name: "Tabs" },
    { name: "Watch", params: { matchId: "m1" } },
  ]);
  expect(afterSignIn("/matches").routes).toEqual([{ name: "Tabs" }, { name: "Matches" }]);
  expect(afterSignIn("/title/t1").routes).toEqual([{ name: "Tabs" }]);
});

describe("signInFollowUp", () => {
  const page = (route: string, more: Partial<SignInPage> = {}): SignInPage => ({
    route,
    path: "/account",
    signInStep: false,
    ...more,
  });
  const intent = { feature: "account", returnTo: "/account" };
  const from = (stage: "guest" | "unknown", signInStep = false) => ({
    stage,
    page: page("x", { signInStep }),
  });
  const step = (signInReturnTo: string) => page("SignIn", { signInStep: true, signInReturnTo });

  it.each<[kind: string, change: StageChange]>([
    ["none", { from: null, stage: "home", page: page("Tabs"), intent: null }],
    ["open", { from: from("guest"), stage: "whos-watching", page: page("Tabs"), intent }],
    ["none", { from: from("guest"), stage: "whos-watching", page: page("Profiles"), intent }],
    ["done", { from: from("guest"), stage: "home", page: page("Tabs"), intent }],
    ["none", { from: from("guest"), stage: "home", page: page("Tabs", { path: "/" }), intent }],
    ["drop", { from: from("guest", true), stage: "guest", page: page("Tabs"), intent }],
    ["drop", { from: null, stage: "guest", page: page("Tabs"), intent }],
    ["none", { from: from("guest"), stage: "guest", page: page("Tabs"), intent }],
    ["none", { from: from("guest"), stage: "guest", page: step("/account"), intent }],
    ["drop", { from: from("guest"), stage: "guest", page: step("/matches"), intent }],
  ])("%s: %o", (kind, change) => {
    expect(signInFollowUp(change).kind).toBe(kind);
  });
});
