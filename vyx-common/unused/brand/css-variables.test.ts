import { expect, test } from "vitest";
import { vyxCommonTokens } from "../../brand/tokens";
import { tokensToCssVariables } from "./css-variables";

test("tokens become style variables of a colour mode", () => {
  expect(tokensToCssVariables("dark", vyxCommonTokens)).toMatchObject({
    "--on-brand": "#151311",
    "--space-12": "48px",
    "--target-min": "44px",
    "--radius-pill": "999px",
    "--shadow-float": "0 8px 24px rgba(0, 0, 0, 0.5)",
    "--duration-fast": "120ms",
    "--ease-tv-focus": "cubic-bezier(0.25, 0.1, 0.25, 1)",
    "--scale-tv-focus": "1.06",
    "--font-mono": '"IBM Plex Mono", ui-monospace, monospace',
  });
  expect(tokensToCssVariables("light", vyxCommonTokens)).toMatchObject({
    "--on-brand": "#f4f1ec",
    "--shadow-dialog": "0 24px 64px rgba(30, 26, 22, 0.2)",
  });
});
