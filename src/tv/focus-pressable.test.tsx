import { NavigationContext } from "@react-navigation/native";
import { type ContextType, createRef } from "react";
import type { View } from "react-native";
import { expect, test } from "vitest";
import { byTestID, render } from "../../toolkit-web/testing";
import { FocusPressable } from "./focus-pressable";
import { preferredFocus, requestFocus } from "./focus-request";

test("a control requests no focus while its screen isn't on show, nor afterwards for what it preferred meanwhile", async () => {
  let isOnShow = true;
  const screen = { isFocused: () => isOnShow } as NonNullable<ContextType<typeof NavigationContext>>;
  const control = createRef<View>();
  const draw = (prefers: boolean) => (
    <NavigationContext value={screen}>
      <FocusPressable testID="control" ref={control} {...preferredFocus(prefers)} />
    </NavigationContext>
  );
  const { rerender, unmount } = await render(draw(true));
  const asks = async (prefers: boolean) => {
    await rerender(draw(prefers));
    return {
      prefers: byTestID("control")?.dataset.preferredFocus === "true",
      requests: requestFocus(control),
    };
  };
  expect(await asks(true)).toEqual({ prefers: true, requests: true });
  isOnShow = false;
  expect(await asks(false)).toEqual({ prefers: false, requests: false });
  expect(await asks(true)).toEqual({ prefers: false, requests: false });
  isOnShow = true;
  expect(await asks(true)).toEqual({ prefers: false, requests: true });
  await asks(false);
  expect(await asks(true)).toEqual({ prefers: true, requests: true });
  await unmount();
});
