import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { type Device, setDevice } from "./device";
import type { Box } from "./focus/focus-search";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

export const byTestID = (testID: string) => document.querySelector<HTMLElement>(`[data-testid="${testID}"]`);

/** Mounts an element as a device of this kind would; `unmount` takes it away again. */
export async function render(element: ReactNode, device: Device = "tv") {
  setDevice(device);
  const container = document.body.appendChild(document.createElement("div"));
  const root = createRoot(container);
  await act(async () => root.render(element));
  return {
    container,
    rerender: (next: ReactNode) => act(async () => root.render(next)),
    async unmount() {
      await act(async () => root.unmount());
      container.remove();
    },
  };
}

const send = (type: "keydown" | "keyup", key: string) =>
  (document.activeElement ?? document.body).dispatchEvent(
    new KeyboardEvent(type, { key, bubbles: true, cancelable: true }),
  );

/** Presses a key of the remote control, by the browser's name for it; with repeats the key is held. */
export async function pressKey(key: string, repeats = 0) {
  await act(async () => {
    for (let count = 0; count <= repeats; count += 1) send("keydown", key);
  });
  await act(async () => void send("keyup", key));
}

export const focusedTestID = () =>
  document.activeElement instanceof HTMLElement ? document.activeElement.dataset.testid : undefined;

/** A simulated page has no layout; direction keys need one. */
export function layOut(boxes: Record<string, Box>) {
  for (const [testID, { left, top, right, bottom }] of Object.entries(boxes)) {
    const box = new DOMRect(left, top, right - left, bottom - top);
    const element = byTestID(testID);
    if (element) element.getBoundingClientRect = () => box;
  }
}
