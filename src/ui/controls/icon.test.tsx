import { expect, test } from "vitest";
import { draw } from "../../testing/render";
import { Icon, type IconName } from "./icon";

async function mirrored(name: IconName, rtl?: boolean) {
  const { container, unmount } = await draw(<Icon name={name} color="#fff" rtl={rtl} />);
  const flipped = container.innerHTML.includes("scaleX(-1)");
  await unmount();
  return flipped;
}

test("only icons that point along the text follow its direction", async () => {
  expect(await mirrored("back", true)).toBe(true);
  expect(await mirrored("chevron", true)).toBe(true);
  expect(await mirrored("back")).toBe(false);
  expect(await mirrored("replay10", true)).toBe(false);
});
