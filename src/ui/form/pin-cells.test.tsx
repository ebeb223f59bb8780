import { act, useState } from "react";
import { Keyboard } from "react-native";
import { expect, test, vi } from "vitest";
import { byTestID, draw } from "../../testing/render";
import { PinCells } from "./pin-cells";

const CELLS = { cellSize: 56, digit: { size: 28, line: 32 }, gap: 12 };

function Pin() {
  const [pin, setPin] = useState("");
  return <PinCells label="PIN" value={pin} onChange={setPin} testID="pin" {...CELLS} />;
}

async function type(text: string) {
  const input = byTestID("pin") as HTMLInputElement;
  const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value") ?? {};
  await act(async () => {
    set?.call(input, text);
    input.dispatchEvent(new Event("input", { bubbles: true }));
  });
  return input.value;
}

test("the cells take four digits, show none of them, and put the keyboard away", async () => {
  const dismiss = vi.spyOn(Keyboard, "dismiss");
  const { container, unmount } = await draw(<Pin />);
  expect(await type("1x٢")).toBe("12");
  expect(dismiss).not.toHaveBeenCalled();
  expect(await type("12-345")).toBe("1234");
  expect(dismiss).toHaveBeenCalledTimes(1);
  expect(container.textContent).toBe("••••");
  await unmount();
});
