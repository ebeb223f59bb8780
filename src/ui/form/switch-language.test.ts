import "vyx-common/brand/pandovira";
import { beforeEach, expect, test, vi } from "vitest";
import { storeLocale } from "../../app/locale";
import { reloadApp } from "../../platform/reload";
import { direction } from "../../platform/window/layout-direction";
import { switchLanguage } from "./switch-language";

vi.mock("../../platform/reload", () => ({ reloadApp: vi.fn(async () => {}) }));
vi.mock("../../app/locale", async (load) => ({ ...(await load<object>()), storeLocale: vi.fn() }));

beforeEach(() => void vi.mocked(storeLocale).mockResolvedValue());

test("a new language is stored, laid out and shown by starting again", async () => {
  const apply = vi.spyOn(direction, "apply");
  await switchLanguage("ar");
  expect(apply).toHaveBeenCalledWith(true);
  expect(reloadApp).toHaveBeenCalledWith("language");
  expect(vi.mocked(storeLocale)).toHaveBeenCalledBefore(vi.mocked(reloadApp));

  apply.mockClear();
  await switchLanguage("en");
  expect(apply).not.toHaveBeenCalled();
});

test("neither a full storage nor a failed restart is an error", async () => {
  vi.mocked(storeLocale).mockRejectedValue(new Error("full"));
  vi.mocked(reloadApp).mockRejectedValue(new Error("no"));
  await expect(switchLanguage("ar")).resolves.toBeUndefined();
});
