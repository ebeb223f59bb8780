import { expect, test } from "vitest";
import { stackOptions } from "./stack-options";

test.each([
  ["card", false, "Title", undefined],
  ["modal", false, "SignIn", { presentation: "modal", animation: "slide_from_bottom" }],
  ["modal", true, "SignIn", { animation: "slide_from_bottom" }],
  [
    "fullScreenModal",
    false,
    "Player",
    { presentation: "fullScreenModal", animation: "fade", gestureEnabled: false },
  ],
  ["fullScreenModal", true, "Player", { animation: "fade" }],
  ["card", false, "LivePlayer", { gestureEnabled: false }],
] as const)("a %s on a television %s: %s", (presentation, tv, name, options) => {
  expect(stackOptions(presentation, tv, name)).toEqual(options);
});
