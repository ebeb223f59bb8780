import { expect, test } from "vitest";
import { countriesFor, defaultCountry } from "./home-country";
import { createMissing } from "./new-account";
import { resetProblem } from "./reset-problem";

test("a form tells what it still needs, in its own order", () => {
  const form = { firstName: " Mona ", password: "abcdefg1", country: "AE", terms: true, age: true };
  expect(createMissing(form)).toEqual([]);
  expect(
    createMissing({ firstName: " ", password: "abcdefgh", country: "ae", terms: true, age: false }),
  ).toEqual(["firstName", "password", "country", "consents"]);
});

test("a new password is strong first, then the same twice", () => {
  expect(resetProblem("abc", "abc")).toBe("weak");
  expect(resetProblem("abcdefg1", "abcdefg2")).toBe("mismatch");
  expect(resetProblem("abcdefg1", "abcdefg1")).toBeNull();
});

test("countries are those of the dial codes, with the brand's own", () => {
  expect(countriesFor(["+966", "+999", "+971"], "AE")).toEqual(["SA", "AE"]);
  expect(countriesFor(["+966", "+966"], "AE")).toEqual(["AE", "SA"]);
  expect(defaultCountry("phone", "+966", "AE")).toBe("SA");
  expect(defaultCountry("email", "+966", "AE")).toBe("AE");
  expect(defaultCountry("phone", "+999", "AE")).toBe("AE");
});
