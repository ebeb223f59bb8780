import { expect, test } from "vitest";
import { interactiveAt } from "./interactive-at";

test.each([
  { when: "the build-in ends after the fonts", fonts: 100, buildInMs: 500, mount: 50, at: 500 },
  { when: "fonts never come", fonts: Number.POSITIVE_INFINITY, buildInMs: 500, mount: 200, at: 400 },
  { when: "the launch screen mounts late", fonts: 100, buildInMs: 500, mount: 700, at: 0 },
  { when: "the clock was set back", fonts: Number.POSITIVE_INFINITY, buildInMs: 500, mount: -9000, at: 600 },
  { when: "motion is reduced", fonts: 30, buildInMs: 0, mount: 100, at: 30 },
])("hands over at $at ms when $when", ({ fonts, buildInMs, mount, at }) => {
  expect(interactiveAt(fonts, { buildInMs }, mount)).toBe(at);
});
