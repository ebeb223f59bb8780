import { expect } from "@playwright/test";
import type { Device } from "./device";
import type { VideoPlayer } from "./device/expo-video";
import type { RemoteKey } from "./device/remote-control";
import type { ViewNode } from "./device/view-tree";

export type { RemoteKey };

const STEP_MS = 50;
const PATIENCE_MS = 15_000;
/** Until the next key, so that each finds what the last one led to. */
const AFTER_KEY_MS = 400;

const idOf = ({ props }: ViewNode) => (typeof props.testID === "string" ? props.testID : "");

/** A view by its test id, or by its accessibility label. */
export type Target = string | RegExp | { label: RegExp };

function isAt(target: Target) {
  if (typeof target === "string") return (node: ViewNode) => idOf(node) === target;
  if (target instanceof RegExp) return (node: ViewNode) => target.test(idOf(node));
  return ({ props }: ViewNode) => target.label.test(String(props.accessibilityLabel));
}

const nameOf = (target: Target) =>
  String(typeof target === "object" && "label" in target ? target.label : target);

/** The application on a simulated device, as a viewer uses it. Time passes only while a call here lets it. */
export function createApplication(device: Device) {
  const { clock, views, focus, remote, viewsUnder } = device;

  const find = (target: Target) => views.shown().find(isAt(target));
  /** Android also lets a control have focus that nobody can see. */
  const focusedInSight = () => {
    const control = focus.focused();
    return views.at(control?.tag)?.isShown ? control : undefined;
  };
  const focused = () => {
    const control = focus.focused();
    return control && `${idOf(control)}${focusedInSight() ? "" : " (hidden)"}`;
  };

  /** For the message of a failure. */
  const summary = () =>
    [
      `focus: ${focused()}`,
      `shown: ${[...new Set(views.shown().map(idOf))].filter(Boolean).slice(0, 40).join(" ")}`,
      ...device.report.crashes,
      ...device.report.warnings,
    ].join("\n");

  async function until(what: string, isSo: () => boolean, patienceMs = PATIENCE_MS) {
    for (let waited = 0; waited < patienceMs; waited += STEP_MS) {
      if (isSo()) return;
      await clock.pass(STEP_MS);
    }
    expect(isSo(), `${what} after ${patienceMs} ms\n${summary()}`).toBe(true);
  }

  async function view(target: Target): Promise<ViewNode> {
    await until(`${nameOf(target)} is shown`, () => find(target) !== undefined);
    return find(target) as ViewNode;
  }

  const touchOf = (node: ViewNode) => ({
    identifier: 0,
    target: node.tag,
    timestamp: clock.sinceStart(),
    pageX: 1,
    pageY: 1,
    locationX: 1,
    locationY: 1,
  });

  function touch(node: ViewNode, name: string, isOver: boolean) {
    const finger = touchOf(node);
    views.emit(node, name, { ...finger, touches: isOver ? [] : [finger], changedTouches: [finger] });
  }

  return {
    device,
    find,
    view,
    until,
    wait: clock.pass,
    isShown: (target: Target) => find(target) !== undefined,
    textOf: (node: ViewNode) =>
      viewsUnder(node)
        .flatMap(({ type, props }) => (type === "RCTRawText" ? [String(props.text)] : []))
        .join(""),
    expectShown: async (target: Target) => void (await view(target)),
    expectGone: (target: Target) => until(`${nameOf(target)} is gone`, () => find(target) === undefined),
    focused,
    expectFocus: (target: Target) =>
      until(`${nameOf(target)} has focus`, () => {
        const control = focusedInSight();
        return control !== undefined && isAt(target)(control);
      }),
    /** Moves focus where the direction keys would lead it: the simulated device knows no places. */
    async focus(target: Target) {
      remote.moveFocus(await view(target));
      await clock.pass(AFTER_KEY_MS);
    },
    async press(...keys: RemoteKey[]) {
      for (const key of keys) {
        await remote.press(key);
        await clock.pass(AFTER_KEY_MS);
      }
    },
    async hold(key: RemoteKey, ms: number) {
      await remote.hold(key, ms);
      await clock.pass(AFTER_KEY_MS);
    },
    async tap(target: Target) {
      const node = await view(target);
      touch(node, "topTouchStart", false);
      await clock.pass(STEP_MS);
      touch(node, "topTouchEnd", true);
      await clock.pass(AFTER_KEY_MS);
    },
    /** The application goes into the background, and comes back. */
    async leaveAndReturn() {
      for (const state of ["background", "active"]) {
        device.emit("appStateDidChange", { app_state: state });
        await clock.pass(1000);
      }
    },
    /** Opens an address while the application runs. */
    async follow(link: string) {
      device.openLink(link);
      await clock.pass(AFTER_KEY_MS);
    },
    /** Types into the text field that has this id. */
    async type(target: Target, text: string) {
      const field = await view(target);
      focus.request(field);
      await clock.pass(STEP_MS);
      views.emit(field, "topChange", { text, eventCount: 1 });
      await clock.pass(AFTER_KEY_MS);
    },
    /** The video player that was made last. */
    async player(): Promise<VideoPlayer> {
      const current = () => device.players.findLast(({ isReleased }) => !isReleased);
      await until("a player is open", () => current() !== undefined);
      return current() as VideoPlayer;
    },
    /** Something that a scenario brings about, and that the application is right to report. */
    expectWarning(text: string) {
      const { warnings } = device.report;
      const at = warnings.findIndex((warning) => warning.includes(text));
      expect(at, `${text} is reported\n${summary()}`).toBeGreaterThanOrEqual(0);
      warnings.splice(at, 1);
    },
    summary,
  };
}

export type AndroidApplication = ReturnType<typeof createApplication>;
