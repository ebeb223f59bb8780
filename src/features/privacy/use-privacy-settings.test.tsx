import { act, type EffectCallback, useEffect } from "react";
import { beforeEach, expect, it, vi } from "vitest";
import type { ConsentChoices } from "vyx-common/models/consent";
import { render } from "../../../toolkit-web/testing";
import { usePrivacySettings } from "./use-privacy-settings";

const { navigation, consent } = vi.hoisted(() => ({
  navigation: { isFocused: vi.fn(), canGoBack: () => true, goBack: vi.fn() },
  consent: { choices: null, kids: false, refresh: vi.fn(), save: vi.fn() },
}));
vi.mock("@react-navigation/native", () => ({
  useNavigation: () => navigation,
  useFocusEffect: (effect: EffectCallback) => useEffect(effect, [effect]),
}));
vi.mock("vyx-common/react", async (load) => ({
  ...(await load<object>()),
  useConsent: () => consent,
  useAuthFlow: () => ({}),
}));

let settings: ReturnType<typeof usePrivacySettings>;

function Screen() {
  settings = usePrivacySettings();
  return null;
}

beforeEach(() => vi.clearAllMocks());

it.each([
  ["leaves the screen once the choices are saved", true, true, 1],
  ["leaves no other screen that the viewer went to meanwhile", true, false, 0],
  ["stays when they weren't saved", false, true, 0],
])("%s", async (_, isSaved, isFocused, left) => {
  let answer = () => {};
  consent.save.mockImplementation(
    (_choices: ConsentChoices) =>
      new Promise<void>((resolve, reject) => {
        answer = isSaved ? resolve : () => reject(new Error("500"));
      }),
  );
  const { unmount } = await render(<Screen />);
  expect(consent.refresh).toHaveBeenCalledOnce();
  await act(async () => settings.change({ analytics: true }));
  await act(async () => void settings.save());
  expect(settings.busy).toBe(true);
  navigation.isFocused.mockReturnValue(isFocused);
  await act(async () => answer());
  expect(consent.save).toHaveBeenCalledWith({ analytics: true, advertising: false }, "settings");
  expect(navigation.goBack).toHaveBeenCalledTimes(left);
  expect([settings.busy, settings.failed]).toEqual([false, !isSaved]);
  await unmount();
});
