import { expect, test } from "./focus-page";

test("direction keys follow uneven rails", async ({ open }) => {
  const { press, expectFocus } = await open("rails");
  await expectFocus("long0");
  await press("ArrowRight", "ArrowRight", "ArrowRight", "ArrowRight");
  await expectFocus("long4");
  await press("ArrowDown");
  await expectFocus("short2");
  await press("ArrowDown", "ArrowUp", "ArrowUp", "ArrowLeft");
  await expectFocus("long1");
  await press("ArrowUp");
  await expectFocus("long1");
});

test("a zone sends focus to its destination or back to where it was", async ({ open }) => {
  const { press, expectFocus } = await open("menu");
  await expectFocus("menu1");
  await press("ArrowRight", "ArrowDown", "ArrowDown");
  await expectFocus("bottom0");
  await press("ArrowLeft");
  await expectFocus("menu1");
  await press("ArrowRight");
  await expectFocus("bottom0");
});

test("a link goes before what is nearest, also one that keeps focus where it is", async ({ open }) => {
  const { press, expectFocus } = await open("links");
  await expectFocus("start");
  await press("ArrowRight", "ArrowRight");
  await expectFocus("far");
  await press("ArrowLeft");
  await expectFocus("next");
});

test("an overlay keeps focus and gives it back", async ({ open }) => {
  const { press, expectFocus } = await open("overlay");
  await expectFocus("above");
  await press("ArrowDown", "Enter");
  await expectFocus("first");
  await press("ArrowUp", "ArrowLeft", "ArrowRight");
  await expectFocus("first");
  await press("ArrowDown", "ArrowDown");
  await expectFocus("close");
  await press("Enter");
  await expectFocus("open");
});

test("dialogs take the keys, and Back closes them before it leaves the application", async ({
  open,
  page,
}) => {
  const { press, control, expectFocus } = await open("dialogs");
  const exited = page.locator("html[data-app-exited=true]");
  await expectFocus("modal");
  await press("Enter");
  await expectFocus("inside");
  await press("ArrowDown", "Escape");
  await expectFocus("modal");
  await press("ArrowDown", "Enter");
  await expect(page.getByRole("button", { name: "Stay" })).toBeFocused();
  await press("ArrowRight", "Enter");
  await expect(control("answer")).toHaveText("leave");
  await expectFocus("alert");
  await expect(exited).toHaveCount(0);
  await press("Backspace");
  await expect(exited).toHaveCount(1);
});
