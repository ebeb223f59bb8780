import { type Application, createApplication, type ServiceControls } from "./scenario";

/** Ends the application's process where it stands, and returns the next one. */
export async function pullPlug(
  { page }: Application,
  service: ServiceControls,
  device: "tv" | "phone" = "tv",
): Promise<Application> {
  const context = page.context();
  const devTools = await context.newCDPSession(page);
  const crashed = page.waitForEvent("crash");
  devTools.send("Page.crash").catch(() => {});
  await crashed;
  const next = await context.newPage();
  await page.close();
  return createApplication(next, service, device);
}
