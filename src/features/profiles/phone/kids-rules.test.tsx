import { expect, test } from "vitest";
import { defaultKids } from "vyx-common/models/profiles";
import { draw } from "../../../testing/render";
import { KidsRules } from "./kids-rules";

test("a bedtime and a limit that aren't among the choices are still told", async () => {
  const rules = { ...defaultKids(), bedtimeStart: "19:45", dailyLimitMin: 75 };
  const { unmount } = await draw(<KidsRules rules={rules} onChange={() => {}} disabled={false} />);
  expect(document.body.textContent).toContain("Bedtime at 19:45");
  expect(document.body.textContent).toContain("75 minutes a day");
  await unmount();
});
