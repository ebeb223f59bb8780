import { act } from "react";
import { expect, test } from "vitest";
import type { ConsentChoices } from "vyx-common/models/consent";
import { render } from "../../../toolkit-web/testing";
import { useSettingsDraft } from "./use-settings-draft";

let draft: ReturnType<typeof useSettingsDraft>;

function Settings({ saved }: { saved: ConsentChoices | null }) {
  draft = useSettingsDraft(saved);
  return null;
}

test("switches follow the saved choices until the viewer moves them", async () => {
  const { rerender, unmount } = await render(<Settings saved={null} />);
  expect(draft.value).toEqual({ analytics: false, advertising: false });
  await act(async () => draft.change({ analytics: true }));
  await rerender(<Settings saved={{ analytics: false, advertising: true }} />);
  expect(draft.value).toEqual({ analytics: true, advertising: true });
  await unmount();
});
