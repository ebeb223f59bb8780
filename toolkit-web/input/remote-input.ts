import { isTV } from "../device";
import { pressBack } from "../exports/back-handler";
import findNodeHandle from "../exports/find-node-handle";
import { emitRemoteKey } from "../exports/tv-event-handler";
import { moveFocus, startFocusEngine } from "../focus/focus-engine";
import type { Direction } from "../focus/focus-search";
import { focusedControl } from "../focus/focused-control";
import { pressDown } from "./press";
import { createKeyEdges, type RemoteKeyEvent, remoteKind } from "./remote-keys";
import { takesKey, watchTextFields } from "./text-editing";

const edges = createKeyEdges();

/** Ends the press that Select began. */
let release: ((on: HTMLElement | null) => void) | null = null;

const isDirection = (kind: string): kind is Direction => ["up", "down", "left", "right"].includes(kind);

const send = (event: RemoteKeyEvent) =>
  emitRemoteKey({ ...event, tag: findNodeHandle(focusedControl()) ?? undefined });

function remoteKindOf(event: KeyboardEvent): string | null {
  if (!isTV() || event.ctrlKey || event.metaKey || event.altKey) return null;
  return takesKey(focusedControl(), event) ? null : remoteKind(event.key);
}

/** Neither the browser nor a component may act on the key a second time. */
function keepToTheEngine(event: Event) {
  event.preventDefault();
  event.stopImmediatePropagation();
}

function onKeyDown(event: KeyboardEvent) {
  const kind = remoteKindOf(event);
  if (!kind) return;
  keepToTheEngine(event);
  const press = edges.press(kind, event.repeat);
  if (!press) return;
  if (press.event) send(press.event);
  if (isDirection(kind)) moveFocus(kind, !press.isRepeat);
  else if (kind === "select" && !press.isRepeat) release = pressDown(focusedControl());
}

function onKeyUp(event: KeyboardEvent) {
  const kind = remoteKindOf(event);
  const released = kind && edges.release(kind);
  if (!released) return;
  keepToTheEngine(event);
  const control = focusedControl();
  send(released);
  if (kind === "back") pressBack();
  if (kind === "select") endPress(control);
}

function endPress(control: HTMLElement | null) {
  release?.(control);
  release = null;
}

function forgetKeys() {
  edges.reset();
  endPress(null);
}

export function startRemoteInput(): () => void {
  const stopEngine = isTV() ? startFocusEngine() : () => {};
  const stopTextFields = watchTextFields();
  window.addEventListener("keydown", onKeyDown, true);
  window.addEventListener("keyup", onKeyUp, true);
  window.addEventListener("blur", forgetKeys);
  return () => {
    stopEngine();
    stopTextFields();
    window.removeEventListener("keydown", onKeyDown, true);
    window.removeEventListener("keyup", onKeyUp, true);
    window.removeEventListener("blur", forgetKeys);
  };
}
