import { readFileSync } from "node:fs";
import type { Page } from "@playwright/test";
import type { AxeResults } from "axe-core";
import { expect, test } from "./scenario";
import { openScreen, SCREEN_VISITS } from "./screens";

const AXE = readFileSync(require.resolve("axe-core/axe.min.js"), "utf8");

const LEVELS = ["wcag2a", "wcag2aa", "wcag21a", "wcag21aa", "wcag22aa"];

/** Violations of the accessibility guidelines: the rule and where. */
async function violationsOn(page: Page): Promise<string[]> {
  await page.evaluate(AXE);
  const results: AxeResults = await page.evaluate(
    (values) =>
      (globalThis as unknown as { axe: typeof import("axe-core") }).axe.run({
        runOnly: { type: "tag", values },
        // It requires a control's whole text in its name, in order. See `unspeakableOn`.
        rules: { "label-content-name-mismatch": { enabled: false } },
      }),
    LEVELS,
  );
  return results.violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 300)} ${failureSummary}`),
  );
}

/** Controls that voice control can't find by any text they show. */
const unspeakableOn = (page: Page) =>
  page.evaluate(() => {
    const plain = (text: string) =>
      text
        .toLowerCase()
        .replace(/[^\p{L}\p{N}]+/gu, " ")
        .trim();
    const controls = document.querySelectorAll<HTMLElement>(
      "button[aria-label], [role][tabindex][aria-label]",
    );
    return [...controls].flatMap((control) => {
      const name = plain(control.ariaLabel ?? "");
      // biome-ignore lint/performance/useDomNodeTextContent: only what shows counts, line by line.
      const words = control.innerText
        .split("\n")
        .map(plain)
        .filter((text) => text.length > 1);
      return words.length === 0 || words[0] === "العربية" || words.some((text) => name.includes(text))
        ? []
        : [`"${control.ariaLabel}" shows "${words.join(", ")}"`];
    });
  });

for (const visit of SCREEN_VISITS) {
  test(`anyone can use ${visit.name} on a television`, async ({ tv, service }) => {
    await openScreen(tv, service, visit);
    expect([...(await violationsOn(tv.page)), ...(await unspeakableOn(tv.page))]).toEqual([]);
  });

  test(`anyone can use ${visit.name} on a phone`, async ({ phone, service }) => {
    await openScreen(phone, service, visit);
    expect([...(await violationsOn(phone.page)), ...(await unspeakableOn(phone.page))]).toEqual([]);
  });
}
