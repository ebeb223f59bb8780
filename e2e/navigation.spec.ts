import { type RouteName, routesFor, type Side } from "vyx-common/models/navigation";
import { expect, type ServiceControls, test } from "./scenario";

const VIEWERS: Record<string, { side: Side; arrive(service: ServiceControls): Promise<void> }> = {
  "a guest": { side: "guest", arrive: async () => {} },
  "a viewer with a profile": { side: "signed-in", arrive: (service) => service.signIn() },
};

/** Their own scenarios show when they open. */
const PLAYERS: ReadonlySet<RouteName> = new Set<RouteName>(["Player", "LivePlayer"]);

for (const device of ["tv", "phone"] as const) {
  for (const [viewer, { side, arrive }] of Object.entries(VIEWERS)) {
    test(`on a ${device}, links open every screen of ${viewer}`, async ({ tv, phone, service }) => {
      const app = device === "tv" ? tv : phone;
      await arrive(service);
      for (const { name, path } of routesFor(side)) {
        if (PLAYERS.has(name)) continue;
        await app.open(`/${path.replace(/:\w+/g, "x")}`);
        await expect(app.screen(name)).toBeVisible();
      }
    });
  }
}
