import { PRE_AUTH_ROUTES, STACK_ROUTES, TABS } from "vyx-common/models/navigation";
import { ids } from "../content/ids";
import { expect, test } from "./scenario";

const SCREENS = [
  ...TABS.map(({ path }) => path),
  ...STACK_ROUTES.flatMap(({ name, path, params }) =>
    params.length > 0 || PRE_AUTH_ROUTES.has(name) || path === "*" ? [] : path,
  ),
  `title/${ids.title("pearl-ledger")}`,
  "watch/match",
];

/** Who watches, and what the application may do, is settled before a screen opens. */
const SETTLED = ["/v1/auth/*", "/v1/me", "/v1/config", "/v1/status"].map((path) => ({ path }));

for (const device of ["tv", "phone"] as const) {
  for (const [name, body] of Object.entries({ null: "null", "an empty record": {} })) {
    test(`every screen of a ${device} stands when all it gets is ${name}`, async ({ tv, phone, service }) => {
      test.slow();
      const app = device === "tv" ? tv : phone;
      await service.signIn();
      await app.open();
      await service.answer(...SETTLED, { method: "GET", path: "/v1/*", status: 200, body });
      for (const path of SCREENS) {
        await app.open(`/${path}`);
        await expect(app.page.locator("[data-route]:visible").first()).toBeVisible();
      }
    });
  }
}
