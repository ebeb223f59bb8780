import { expect, test, vi } from "vitest";
import { saveFirstProfile } from "./save-first-profile";

const sara = { id: "p1" };

test.each([
  ["a new account's", null, null, ["createProfile", "setActiveProfile", "getMe"]],
  ["one that the account has", sara, null, ["updateProfile", "setActiveProfile", "getMe"]],
  ["the active one", sara, "p1", ["updateProfile", "getMe"]],
])("a first profile is saved: %s", async (_, existing, activeId, steps) => {
  const calls: string[] = [];
  const step = <Result>(name: string, result: Result) =>
    vi.fn(async () => {
      calls.push(name);
      return result;
    });
  const api = {
    updateProfile: step("updateProfile", null),
    createProfile: step("createProfile", sara),
    setActiveProfile: step("setActiveProfile", null),
    getMe: step("getMe", "the account"),
  };
  const save = (name: string) => saveFirstProfile(api, { name, colour: "tile-plum", existing, activeId });
  expect(await save("𝒜".repeat(21))).toBeNull();
  expect(calls).toEqual([]);
  expect(await save(" Sara ")).toBe("the account");
  expect(calls).toEqual(steps);
});
