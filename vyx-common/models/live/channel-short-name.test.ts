import { expect, test } from "vitest";
import { channelShortName } from "./channel-short-name";

test.each([
  ["Pandovira Sport 1", "Sport 1"],
  ["باندوفيرا أفلام", "أفلام"],
  ["Pandovira", "Pandovira"],
  ["Pandovira  ", "Pandovira  "],
  ["Northern News", "Northern News"],
])("%s is called %s for short", (name, short) => {
  expect(channelShortName(name, ["", "Pandovira", "باندوفيرا"])).toBe(short);
});
