import "vyx-common/brand/pandovira";
import { act, createRef, type ReactNode, useState } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { byTestID, focusedTestID, pressKey, render } from "../../../toolkit-web/testing";
import { LocaleProvider } from "../../app/locale-provider";
import { noteRemoteKey } from "../../tv/remote";
import { ThemeProvider } from "../theme/theme";
import { controlLabel, stateTileLabel, switchProfileLabel } from "./spoken-label";
import { TvButton } from "./tv-button";
import { TvCard } from "./tv-card";
import { TvStateTile } from "./tv-state-tile";
import { TvTextField } from "./tv-text-field";

const ports = createMemoryPorts();

const onTv = (screen: ReactNode) =>
  render(
    <PortsProvider ports={ports}>
      <LocaleProvider initial="en">
        <ThemeProvider>{screen}</ThemeProvider>
      </LocaleProvider>
    </PortsProvider>,
  );

const focusOn = (testID: string) => act(async () => byTestID(testID)?.requestTVFocus());
const attribute = (testID: string, name: string) => byTestID(testID)?.getAttribute(name);

afterEach(() => {
  vi.useRealTimers();
});

test.each([
  ["ready", {}, 1, null],
  ["busy", { busy: true }, 0, "true"],
  ["covered by a spinner", { busy: "spinner" }, 0, "true"],
  ["showing progress", { spinner: true }, 0, "true"],
] as const)(
  "a button that is %s takes focus, and presses only when it can act",
  async (_, state, presses, busy) => {
    const onPress = vi.fn();
    const { unmount } = await onTv(
      <TvButton {...state} target={{ testID: "button" }} label=" " onPress={onPress} />,
    );
    await focusOn("button");
    expect(focusedTestID()).toBe("button");
    await pressKey("Enter");
    expect(onPress).toHaveBeenCalledTimes(presses);
    expect(attribute("button", "aria-busy")).toBe(busy ?? "false");
    expect(attribute("button", "aria-label")).toBe("button");
    await unmount();
  },
);

/** Waits once it is pressed. */
function Send() {
  const [isSending, setIsSending] = useState(false);
  return <TvButton spinner={isSending} target={{ testID: "button" }} onPress={() => setIsSending(true)} />;
}

test("a button keeps its focus when it begins to show progress", async () => {
  const { unmount } = await onTv(<Send />);
  await focusOn("button");
  await pressKey("Enter");
  expect([attribute("button", "aria-busy"), focusedTestID()]).toEqual(["true", "button"]);
  await unmount();
});

test("a disabled button takes no focus", async () => {
  const { unmount } = await onTv(<TvButton disabled target={{ testID: "button" }} label="Play" />);
  await focusOn("button");
  expect(focusedTestID()).toBeUndefined();
  await unmount();
});

test.each([
  ["takes focus back", false, undefined, [0, 80, 300]],
  ["leaves focus once the viewer moves on", false, 50, [0]],
  ["leaves focus to a screen that acts on it", true, undefined, []],
])("a submitted field %s", async (_, isHandled, keyAtMs, expected) => {
  vi.useFakeTimers();
  const onSubmit = vi.fn();
  const box = createRef<HTMLElement>();
  const { unmount } = await onTv(
    <>
      <TvTextField
        focusRef={box as never}
        target={{ testID: "field" }}
        label="Email"
        onSubmitEditing={isHandled ? onSubmit : undefined}
      />
      <TvButton target={{ testID: "other" }} />
    </>,
  );
  await focusOn("field");
  await pressKey("Enter");
  const start = Date.now();
  const asked: number[] = [];
  if (box.current) box.current.requestTVFocus = () => void asked.push(Date.now() - start);
  await pressKey("Enter");
  await focusOn("other");
  if (keyAtMs) setTimeout(noteRemoteKey, keyAtMs);
  await act(async () => void vi.advanceTimersByTime(1000));
  expect(asked).toEqual(expected);
  expect(onSubmit).toHaveBeenCalledTimes(isHandled ? 1 : 0);
  await unmount();
});

const item = { id: "a", title: "Seven Wells", meta: "Series", target: { name: "Title" } } as const;

test("a card says its rank, its name and what its logo adds", async () => {
  const label = async (more: object) => {
    const card = <TvCard item={{ ...item, ...more }} shape="top10" target={{ testID: "card" }} />;
    const { unmount } = await onTv(card);
    const spoken = attribute("card", "aria-label");
    await unmount();
    return spoken;
  };
  expect(await label({ rank: 3 })).toBe("Number 3 Seven Wells, Series");
  expect(await label({ label: " ", meta: "" })).toBe("Seven Wells");
  expect(await label({ label: "Live, One", meta: "", logo: { url: "x", alt: "One" } })).toBe("Live, One");
  expect(await label({ meta: "", logo: { url: "x", alt: "Seven Wells" } })).toBe("Seven Wells");
});

test("a card whose pictures fail shows its title, and only its meta below", async () => {
  const pictures = { image: { url: "http://a/cover" }, logo: { url: "http://a/logo" } };
  const card = <TvCard item={{ ...item, ...pictures }} shape="square" target={{ testID: "card" }} />;
  const { container, unmount } = await onTv(card);
  expect(byTestID("card-title")).toBeNull();
  expect(byTestID("card-label")?.textContent).toBe("Seven WellsSeries");
  const fail = () =>
    act(async () => {
      for (const image of container.querySelectorAll("img")) image.dispatchEvent(new Event("error"));
    });
  await fail();
  expect(byTestID("card-title")?.textContent).toBe("Seven Wells");
  expect(byTestID("card-label")?.textContent).toBe("Series");
  await unmount();
});

test("a tile asks again unless its row is loading", async () => {
  const onRetry = vi.fn();
  const tile = (state: "loading" | "error") => (
    <TvStateTile
      row={{ title: "My list", shape: "square", state }}
      target={{ testID: state }}
      onRetry={onRetry}
    />
  );
  const { unmount } = await onTv(
    [tile("loading"), tile("error")].map((child) => <div key={child.props.target.testID}>{child}</div>),
  );
  await focusOn("loading");
  await pressKey("Enter");
  expect(onRetry).not.toHaveBeenCalled();
  expect(attribute("loading", "aria-label")).toBe("My list, Loading this row…");
  await focusOn("error");
  await pressKey("Enter");
  expect(onRetry).toHaveBeenCalledOnce();
  await unmount();
});

test("labels leave out what is blank", () => {
  expect(controlLabel("  Play ", "tv.play")).toBe("Play");
  expect(controlLabel(" ", "tv.play")).toBe("tv.play");
  expect(stateTileLabel("", "Loading")).toBe("Loading");
  expect(switchProfileLabel("Switch profile", " Mona ")).toBe("Switch profile, Mona");
  expect(switchProfileLabel("Switch profile", undefined)).toBe("Switch profile");
});
