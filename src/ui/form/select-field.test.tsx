import { expect, test, vi } from "vitest";
import { focusedTestID, pressKey } from "../../../toolkit-web/testing";
import { byTestID, draw, tap } from "../../testing/render";
import { SelectField } from "./select-field";

const CHOICES = [
  { value: "AE", label: "Emirates" },
  { value: "EG", label: "Egypt" },
];

test("every pick is reported and closes the list", async () => {
  const onChange = vi.fn();
  const field = (props: { value?: string; disabled?: boolean }) => (
    <SelectField
      label="Country"
      placeholder="Choose"
      choices={CHOICES}
      onChange={onChange}
      testID="country"
      {...props}
    />
  );
  const border = () => byTestID("country")?.style.borderTopWidth;
  const { redraw, unmount } = await draw(field({ value: "XX", disabled: true }));
  expect(byTestID("country")?.getAttribute("aria-label")).toBe("Country: Choose");
  await tap("country");
  expect(byTestID("choice-AE")).toBeNull();

  await redraw(field({ value: "AE" }));
  await tap("country");
  expect(border()).toBe("3px");
  expect(byTestID("choice-AE")?.getAttribute("aria-checked")).toBe("true");
  await tap("choice-AE");
  expect(onChange).toHaveBeenCalledWith("AE");
  expect(border()).toBe("1px");
  await unmount();
});

test("a remote finds itself on the choice made so far", async () => {
  const field = (
    <SelectField
      label="Country"
      placeholder=""
      value="EG"
      choices={CHOICES}
      onChange={() => {}}
      testID="country"
    />
  );
  const { unmount } = await draw(field, "en", "tv");
  await pressKey("ArrowDown");
  await pressKey("Enter");
  expect(focusedTestID()).toBe("choice-EG");
  await unmount();
});
