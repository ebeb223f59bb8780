/*
 * Follows a change of language through the provider to the components, to code outside the tree
 * and to storage.
 */
import "vyx-common/brand/pandovira";
import { act } from "react";
import { expect, test } from "vitest";
import { createMemoryPorts, PortsProvider } from "vyx-common/react";
import { render } from "../../toolkit-web/testing";
import { currentLocale, initialLocale } from "./locale";
import { type AppI18n, LocaleProvider, useI18n } from "./locale-provider";

const seen: AppI18n[] = [];

function Screen() {
  // Calls the hook twice per render, so the set below also proves that two callers get the same
  // record.
  seen.push(useI18n(), useI18n());
  return null;
}

test("a change of language reaches the screens, what runs outside them and the next start", async () => {
  const ports = createMemoryPorts();
  const { unmount } = await render(
    <PortsProvider ports={ports}>
      <LocaleProvider initial="en">
        <Screen />
      </LocaleProvider>
    </PortsProvider>,
  );
  expect(new Set(seen).size).toBe(1);
  expect(seen[0]?.t("app.launch")).toBe("Pandovira is starting");

  await act(async () => seen[0]?.setLocale("ar"));
  expect(seen.at(-1)).toMatchObject({ locale: "ar", dir: "rtl" });
  // The language passed in is English, yet Arabic comes back, because the viewer's choice goes
  // before the device's languages.
  expect([currentLocale(), initialLocale(["en"])]).toEqual(["ar", "ar"]);
  expect(await ports.storage.get("app.locale")).toBe("ar");
  await unmount();
});
