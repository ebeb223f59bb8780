import { act } from "react";
import { Pressable } from "react-native";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setDevice } from "../../toolkit-web/device";
import { byTestID, render } from "../../toolkit-web/testing";
import { restoreFocusBehind, TvFocusRecord } from "./focus-record";
import { createResume, type FocusResume, resume } from "./focus-resume";
import { useNoted } from "./noted";
import { noteRemoteKey } from "./remote";

let startMs = 0;
let asked: string[] = [];
const ask = (control: string) => void asked.push(`${control} ${performance.now() - startMs}`);

beforeEach(() => {
  setDevice("tv");
  vi.useFakeTimers();
  startMs = performance.now();
  asked = [];
});
afterEach(() => {
  vi.useRealTimers();
});

/** The application has been away with focus on "card" and is back at 0 ms. */
function comeBack(whileAway: (focusResume: FocusResume<string>) => void = () => {}) {
  const focusResume = createResume({ focus: ask });
  focusResume.note("card");
  focusResume.onAppState("inactive");
  focusResume.note("stray");
  focusResume.onAppState("background");
  whileAway(focusResume);
  focusResume.onAppState("active");
  return focusResume;
}

test.each([
  ["three times", undefined, "", ["card 0", "card 80", "card 300"]],
  ["until it has focus", 90, "card", ["card 0", "card 80"]],
  ["although the platform first focuses another", 50, "other", ["card 0", "card 80", "card 300"]],
  ["until the viewer moves on", 250, "other", ["card 0", "card 80"]],
] as const)("the control of before is asked %s", (_, notedAtMs, control, expected) => {
  const focusResume = comeBack();
  // Devices set their clock when they wake up.
  vi.setSystemTime(Date.now() + 3_600_000);
  if (notedAtMs) setTimeout(() => focusResume.note(control), notedAtMs);
  vi.advanceTimersByTime(2000);
  expect(asked).toEqual(expected);

  asked = [];
  focusResume.onAppState("active");
  vi.advanceTimersByTime(2000);
  expect(asked).toEqual([]);
});

test("a control that went away is not asked", () => {
  comeBack((focusResume) => focusResume.forget("card"));
  vi.advanceTimersByTime(2000);
  expect(asked).toEqual([]);
});

test("focus is followed when the device has set its clock back", () => {
  const focusResume = comeBack();
  vi.advanceTimersByTime(1000);
  vi.setSystemTime(0);
  focusResume.note("other");
  focusResume.onAppState("background");
  asked = [];
  focusResume.onAppState("active");
  vi.advanceTimersByTime(0);
  expect(asked).toEqual(["other 1000"]);
});

function Control({ name }: { name: string }) {
  const [attach, note] = useNoted();
  return <Pressable testID={name} ref={attach} onFocus={note} />;
}

const focusOn = (name: string) => act(async () => byTestID(name)?.focus());

const pass = (ms: number) => act(async () => void vi.advanceTimersByTime(ms));

/** Notes when the control is asked for focus, without giving it. */
function follow(name: string) {
  const element = byTestID(name);
  if (element) element.requestTVFocus = () => ask(name);
}

test("a mounted control takes part in the resume, an unmounted one is forgotten", async () => {
  const { rerender, unmount } = await render([<Control key="a" name="a" />, <Control key="b" name="b" />]);
  follow("b");
  await focusOn("b");
  resume.onAppState("background");
  resume.onAppState("active");
  await pass(0);
  expect(asked).toEqual(["b 0"]);

  resume.onAppState("background");
  await rerender([<Control key="a" name="a" />]);
  resume.onAppState("active");
  await pass(1000);
  expect(asked).toEqual(["b 0"]);
  await unmount();
});

test.each([
  ["at each time", () => {}, ["card 80", "card 300", "card 800"]],
  ["not once it has focus again", () => focusOn("card"), []],
  ["not after a key", () => void setTimeout(noteRemoteKey, 100), ["card 80"]],
  ["although another has taken focus", () => focusOn("other"), ["card 80", "card 300", "card 800"]],
])("the control behind an overlay is asked %s", async (_, meanwhile, expected) => {
  const { unmount } = await render([
    <TvFocusRecord key="behind">
      <Pressable testID="card" />
      <Pressable testID="other" />
    </TvFocusRecord>,
    <Pressable key="overlay" testID="overlay" />,
  ]);
  follow("card");
  await focusOn("card");
  await focusOn("overlay");
  restoreFocusBehind();
  await meanwhile();
  await pass(2000);
  expect(asked).toEqual(expected);
  await unmount();
});
