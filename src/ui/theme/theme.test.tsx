import { act } from "react";
import { expect, test, vi } from "vitest";
import { render } from "../../../toolkit-web/testing";
import { type Theme, ThemeProvider, useTheme } from "./theme";

const seen: Theme[] = [];

function Reader() {
  seen.push(useTheme());
  return null;
}

const tree = () => (
  <ThemeProvider>
    <Reader />
  </ThemeProvider>
);

async function resizeWindow(width: number, height: number) {
  vi.spyOn(document.documentElement, "clientWidth", "get").mockReturnValue(width);
  vi.spyOn(document.documentElement, "clientHeight", "get").mockReturnValue(height);
  await act(async () => void window.dispatchEvent(new Event("resize")));
}

test("the theme changes with the window's size only", async () => {
  const page = await render(tree());
  await resizeWindow(400, 800);
  const upright = seen.at(-1);
  await page.rerender(tree());
  expect(seen.at(-1)).toBe(upright);

  await resizeWindow(800, 400);
  expect(seen.at(-1)).toEqual({ ...upright, width: 800, height: 400 });
  await page.unmount();
});

test("drawing without a theme is an error", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  await expect(render(<Reader />)).rejects.toThrow("ThemeProvider missing");
});
