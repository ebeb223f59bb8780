import { expect, test } from "vitest";
import { checked, type PadKey, PIN_START, type PinPadState, pressKey } from "./pin-pad";

const press = (state: PinPadState, ...keys: PadKey[]) =>
  keys.reduce((before, key) => pressKey(before, key).state, state);

const rejected: PinPadState = { pin: "", phase: "rejected", error: "Wrong" };

test("the fourth digit starts the check, and no key counts until it is over", () => {
  const three = press(PIN_START, "1", "9", "delete", "2", "3");
  expect(three).toEqual({ pin: "123", phase: "entry" });
  const { state: checking, submit } = pressKey(three, "4");
  expect([checking, submit]).toEqual([{ pin: "1234", phase: "checking" }, true]);
  for (const key of ["5", "delete", "clear"] as const) {
    expect(pressKey(checking, key)).toEqual({ state: checking, submit: false });
  }
  const accepted = checked(checking, { ok: true });
  expect(accepted).toEqual({ pin: "1234", phase: "accepted" });
  expect(press(accepted, "delete")).toBe(accepted);
});

test("a refusal stays until there is something new to check", () => {
  const checking = press(PIN_START, "1", "1", "1", "1");
  expect(checked(checking, { ok: false, error: "Wrong" })).toEqual(rejected);
  expect(press(rejected, "delete", "clear")).toBe(rejected);
  expect(press(rejected, "7")).toEqual({ pin: "7", phase: "entry" });
});

test("a result that nothing waits for changes nothing", () => {
  expect(checked(rejected, { ok: true })).toBe(rejected);
});
