import { act } from "react";
import { expect, test, vi } from "vitest";
import type { ConsentChoices } from "vyx-common/models/consent";
import { byTestID, draw, tap } from "../../../testing/render";
import { ConsentSheet } from "./consent-sheet";

test("one answer is sent at a time, and one that was not saved can be given again or left", async () => {
  const sent: [ConsentChoices, string][] = [];
  let fail = () => {};
  const save = (choices: ConsentChoices, source: string) => {
    sent.push([choices, source]);
    return new Promise<void>((_, reject) => {
      fail = () => reject(new Error("500"));
    });
  };
  const onClose = vi.fn();
  const { unmount } = await draw(<ConsentSheet save={save} onClose={onClose} />);
  expect(byTestID("consent-close")).toBeNull();

  await act(async () => {
    byTestID("consent-accept")?.click();
    byTestID("consent-reject")?.click();
  });
  await tap("consent-manage");
  expect(sent).toEqual([[{ analytics: true, advertising: true }, "prompt"]]);
  expect(byTestID("consent-accept")?.getAttribute("aria-busy")).toBe("true");
  await act(async () => fail());
  expect(byTestID("consent-save-failed")?.textContent).toBe("Your choices were not saved.");

  await tap("consent-reject");
  expect(sent[1]).toEqual([{ analytics: false, advertising: false }, "prompt"]);
  expect(byTestID("consent-save-failed")).toBeNull();
  await act(async () => fail());
  await tap("consent-close");
  expect(onClose).toHaveBeenCalledOnce();
  await unmount();
});
