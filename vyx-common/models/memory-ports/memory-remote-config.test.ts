import { expect, test, vi } from "vitest";
import { createMemoryRemoteConfig } from "./memory-remote-config";

test("a failing fetch keeps what is in force, a pushed update comes through", async () => {
  const now = vi.fn(() => 5);
  const port = createMemoryRemoteConfig({ server: { a: "1", b: "1" }, now });
  const listener = vi.fn();
  port.onUpdate(listener);
  expect([port.getAll(), port.lastFetched()]).toEqual([{}, null]);
  expect(await port.fetchAndActivate()).toBe(true);

  port.fail(true);
  port.setServer({});
  now.mockReturnValue(9);
  expect(await port.fetchAndActivate()).toBe(false);
  expect([port.getAll(), port.lastFetched(), port.fetches]).toEqual([{ a: "1", b: "1" }, 5, 2]);
  expect(listener).not.toHaveBeenCalled();

  port.pushUpdate({ c: "1", a: "1" });
  expect(listener).toHaveBeenCalledExactlyOnceWith(["b", "c"]);
  port.pushUpdate({ c: "1", a: "1" });
  expect(listener).toHaveBeenCalledTimes(1);
  expect(port.lastFetched()).toBe(9);
});
