import { expect, test } from "vitest";
import { wordmarkParts } from "./wordmark-parts";

test.each([
  ["Pandovira", ["Pan", "dovira"]],
  ["Two Words Here", ["Two", " Words Here"]],
  [" Led", [" Le", "d"]],
  ["Io", ["Io", ""]],
])("%s in two weights", (name, parts) => {
  expect(wordmarkParts(name)).toEqual(parts);
});
