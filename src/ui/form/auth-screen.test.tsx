import { expect, test, vi } from "vitest";
import { byTestID, draw, tap } from "../../testing/render";
import { AuthScreen } from "./auth-screen";

test("the page leads back, away and to the other language only where it can", async () => {
  const onBack = vi.fn();
  const { redraw, unmount } = await draw(<AuthScreen start onBack={onBack} language={false} />);
  const shown = () =>
    ["brand-mark", "auth-back", "auth-language", "auth-close"].filter((testID) => byTestID(testID));
  expect(shown()).toEqual(["brand-mark"]);

  await redraw(<AuthScreen onBack={onBack} onClose={() => {}} />);
  expect(shown()).toEqual(["auth-back", "auth-language", "auth-close"]);
  expect(byTestID("auth-language")?.querySelector("[lang=ar]")?.textContent).toBe("العربية");
  await tap("auth-back");
  expect(onBack).toHaveBeenCalledTimes(1);

  await redraw(<AuthScreen />);
  expect(shown()).toEqual(["auth-language"]);
  await unmount();
});
