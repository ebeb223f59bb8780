import "vyx-common/brand/pandovira";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { storeLocale } from "../../app/locale";
import { clearPendingIntent, savePendingPlay } from "../../app/session/pending-intents";
import { beforeRestart } from "../../app/unsaved";
import { reloadApp } from "../../platform/reload";
import { direction } from "../../platform/window/layout-direction";
import { switchLanguage } from "./switch-language";

vi.mock("../../platform/reload", () => ({ reloadApp: vi.fn(async () => {}) }));
vi.mock("../../app/locale", async (load) => ({ ...(await load<object>()), storeLocale: vi.fn() }));

beforeEach(() => {
  vi.mocked(storeLocale).mockResolvedValue();
  vi.mocked(reloadApp).mockClear();
});
afterEach(() => void vi.useRealTimers());

test("a new language is stored, laid out and shown by starting again", async () => {
  const apply = vi.spyOn(direction, "apply");
  await switchLanguage("ar");
  expect(apply).toHaveBeenCalledWith(true);
  expect(reloadApp).toHaveBeenCalledWith("language", undefined);
  expect(vi.mocked(storeLocale)).toHaveBeenCalledBefore(vi.mocked(reloadApp));

  apply.mockClear();
  await switchLanguage("en");
  expect(apply).not.toHaveBeenCalled();
});

test("a play that waits for its viewer is asked for again", async () => {
  savePendingPlay({ name: "Player", params: { titleId: "film", startSec: 0, chain: 2 } });
  await switchLanguage("ar", "/signin");
  expect(reloadApp).toHaveBeenCalledWith("language", "/play/film?startSec=0");
  clearPendingIntent();
});

test("neither a full storage nor a failed restart is an error", async () => {
  vi.mocked(storeLocale).mockRejectedValue(new Error("full"));
  vi.mocked(reloadApp).mockRejectedValue(new Error("no"));
  await expect(switchLanguage("ar")).resolves.toBeUndefined();
});

test("a restart waits for what is being saved, but not for a silent service", async () => {
  vi.useFakeTimers();
  const apply = vi.spyOn(direction, "apply").mockClear();
  const response = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  const refusal = (ms: number) => response(ms).then(() => Promise.reject(new Error("refused")));
  void beforeRestart(response(1000));
  void switchLanguage("ar");
  await vi.advanceTimersByTimeAsync(500);
  beforeRestart(refusal(1500)).catch(() => {});
  await vi.advanceTimersByTimeAsync(1400);
  expect(apply).not.toHaveBeenCalled();
  expect(reloadApp).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(reloadApp).toHaveBeenCalledTimes(1);

  void beforeRestart(new Promise(() => {}));
  void switchLanguage("ar");
  await vi.advanceTimersByTimeAsync(5000);
  expect(reloadApp).toHaveBeenCalledTimes(2);
});
