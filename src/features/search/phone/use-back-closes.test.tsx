import { act, type EffectCallback, useEffect } from "react";
import { expect, it, vi } from "vitest";
import BackHandler, { pressBack } from "../../../../toolkit-web/exports/back-handler";
import { render } from "../../../../toolkit-web/testing";
import { useBackCloses } from "./use-back-closes";

vi.mock("@react-navigation/native", () => ({
  useFocusEffect: (effect: EffectCallback) => useEffect(effect, [effect]),
}));

const close = vi.fn();

function Page({ isOpen }: { isOpen: boolean }) {
  useBackCloses(isOpen, close);
  return null;
}

it("closes what is open with Back, and then lets Back lead away", async () => {
  const leave = vi.spyOn(BackHandler, "exitApp");
  const { rerender, unmount } = await render(<Page isOpen />);
  await act(async () => pressBack());
  expect([close.mock.calls.length, leave.mock.calls.length]).toEqual([1, 0]);
  await rerender(<Page isOpen={false} />);
  await act(async () => pressBack());
  expect([close.mock.calls.length, leave.mock.calls.length]).toEqual([1, 1]);
  await unmount();
});
