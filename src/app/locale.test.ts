/*
 * Checks how a start settles its language from the stored choice, the device and the default.
 * Fresh module imports stand in for new processes, while `localStorage` carries over between them.
 */
import { beforeEach, expect, test, vi } from "vitest";

vi.mock("../platform/device-languages", () => ({ deviceLocale: vi.fn(() => "ar-AE") }));

/** The module as a new process has it. */
async function start() {
  vi.resetModules();
  return import("./locale");
}

beforeEach(() => localStorage.clear());

test("the language of a start is settled once the viewer's choice is read", async () => {
  const first = await start();
  expect(first.currentLocale()).toBe("en");
  expect(await first.loadStoredLocale()).toBeNull();
  // Nothing is stored, so the device's "ar-AE" decides and is matched to "ar".
  expect([first.initialLocale(), first.currentLocale()]).toEqual(["ar", "ar"]);

  await first.storeLocale("en");
  expect(localStorage.getItem("app.locale")).toBe("en");
  // Storing a choice leaves the running language alone; only the provider or the next load changes
  // it.
  expect(first.currentLocale()).toBe("ar");

  const second = await start();
  expect(await second.loadStoredLocale()).toBe("en");
  expect(second.currentLocale()).toBe("en");
});

test("a device that can't name its language starts in the first one", async () => {
  const { deviceLocale } = await import("../platform/device-languages");
  // Throws once only, so the mock's usual answer is back for later calls.
  vi.mocked(deviceLocale).mockImplementationOnce(() => {
    throw new Error("no locale service");
  });
  const { deviceLanguages, initialLocale } = await start();
  expect(initialLocale(deviceLanguages())).toBe("en");
});
