import { expect, test } from "vitest";
import "../brand/pandovira";
import { isTextKey, translate, translator } from "./translate";

const tables = {
  en: { greeting: "Hello {name}, {n} new", onlyEnglish: "Only here" },
  ar: { greeting: "مرحبًا {name}، {n} جديد" },
};

test.each([
  ["ar", "greeting", { name: "Mona", n: 3 }, "مرحبًا Mona، 3 جديد"],
  ["en", "greeting", { n: 0 }, "Hello {name}, 0 new"],
  ["en", "greeting", { name: "$& {n} $1", n: 1 }, "Hello $& {n} $1, 1 new"],
  ["ar", "onlyEnglish", {}, "Only here"],
  ["ar", "nowhere", {}, "nowhere"],
  ["ar", "toString", {}, "toString"],
  ["en", "__proto__", {}, "__proto__"],
  ["en", "{constructor} {__proto__}", {}, "{constructor} {__proto__}"],
] as const)("%s %s with %j", (locale, key, params, text) => {
  expect(translate(tables, locale, key, params)).toBe(text);
});

test("a translator names the product in its own language, unless the caller names another", () => {
  expect(translator("en")("app.launch")).toBe("Pandovira is starting");
  expect(translator("ar")("app.name")).toBe("باندوفيرا");
  expect(translator("ar")("app.name", { brand: "Other" })).toBe("Other");
});

test("a key built from a value is told from one without a text", () => {
  expect(isTextKey("err.NOT_FOUND")).toBe(true);
  expect(isTextKey("err.TEAPOT")).toBe(false);
});
