import type { Page } from "@playwright/test";

/** Collects everything that the page logs, throws and requests, where no secret may turn up. */
export function tracesOf(page: Page): string[] {
  const traces: string[] = [];
  page.on("console", (message) => void traces.push(message.text()));
  page.on("pageerror", (error) => void traces.push(String(error.stack)));
  page.on("request", (request) => void traces.push(request.url()));
  page.on("framenavigated", (frame) => void traces.push(frame.url()));
  return traces;
}

/** What the page leaves on the device. */
export const keptBy = (page: Page): Promise<string[]> =>
  page.evaluate(() => [
    ...Object.values(localStorage),
    ...Object.values(sessionStorage),
    JSON.stringify(history.state),
    ...navigation.entries().map(({ url }) => String(url)),
  ]);
