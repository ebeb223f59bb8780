import { describe, expect, it } from "vitest";
import { STAGE_ROUTE, sideFor, stageEntry } from "./auth-stage";
import { presentationFor, routesFor, type Side, STACK_ROUTES } from "./routes";
import { visibleTabs } from "./tabs";

const namesFor = (side: Side) => routesFor(side).map(({ name }) => name);

describe("routesFor", () => {
  it("offers each side its own", () => {
    expect(STACK_ROUTES).toHaveLength(29);
    expect(namesFor("signed-out")).toEqual([
      "SignIn",
      "Verify",
      "Password",
      "CreateAccount",
      "ResetPassword",
      "AuthError",
      "Help",
      "Privacy",
      "Terms",
      "NotFound",
    ]);
    expect(namesFor("guest")).toHaveLength(18);
    expect(namesFor("guest")).toEqual(expect.arrayContaining(["Tabs", "SignIn", "Player", "Help"]));
    expect(namesFor("signed-in")).toHaveLength(23);
    expect(namesFor("signed-in")).toEqual(expect.arrayContaining(["Tabs", "Profiles", "Player", "Help"]));
    expect(namesFor("signed-in")).not.toContain("SignIn");
  });
});

describe("presentationFor", () => {
  it.each([
    { stage: "signed-out", others: {} },
    {
      stage: "guest",
      others: {
        SignIn: "modal",
        Verify: "modal",
        Password: "modal",
        CreateAccount: "modal",
        ResetPassword: "modal",
        AuthError: "modal",
        Player: "fullScreenModal",
        LivePlayer: "fullScreenModal",
      },
    },
    {
      stage: "home",
      others: {
        Profiles: "fullScreenModal",
        ProfilePin: "modal",
        Player: "fullScreenModal",
        LivePlayer: "fullScreenModal",
      },
    },
    {
      stage: "whos-watching",
      others: { ProfilePin: "modal", Player: "fullScreenModal", LivePlayer: "fullScreenModal" },
    },
  ] as const)("$stage shows cards but for $others", ({ stage, others }) => {
    const side = sideFor(stage);
    const context = { signedOut: stage === "signed-out", root: STAGE_ROUTE[stage] };
    const shown = routesFor(side ?? "guest").map((route) => [route.name, presentationFor(route, context)]);
    expect(Object.fromEntries(shown.filter(([, presentation]) => presentation !== "card"))).toEqual(others);
  });
});

describe("stageEntry", () => {
  it.each([
    ["guest", "whos-watching", "Profiles"],
    ["guest", "passkey", "Passkey"],
    ["guest", "home", null],
    ["signed-out", "passkey", null],
    ["home", "guest", null],
    ["home", "whos-watching", "Profiles"],
  ] as const)("from %s to %s opens %s", (previous, next, route) => {
    expect(stageEntry(previous, next)).toBe(route);
  });
});

describe("visibleTabs", () => {
  it.each([
    [{ downloads: true, kids: true }, ["Home", "Live", "Account"]],
    [{ downloads: false, kids: false }, ["Home", "Search", "Live", "Account"]],
    [{ downloads: true, kids: false }, ["Home", "Search", "Live", "Downloads", "Account"]],
  ])("with %o gives %o", ({ downloads, kids }, tabs) => {
    expect(visibleTabs({ downloads }, kids)).toEqual(tabs);
  });
});
