import type { Page } from "@playwright/test";
import { buildSync } from "esbuild";
import { CACHE_KEYS } from "vyx-common/models/cache";
import type { Me } from "vyx-common/models/service";
import { SESSION_PROFILE_KEY, SESSION_REFRESH_KEY, type SessionChange } from "vyx-common/models/session";

type Entries = [key: string, value: string][];

/** What the application leaves on a device that is signed in. */
export interface EarlierRun {
  stored: Entries;
  /** In secure storage. */
  secrets: Entries;
}

export function earlierRunOf({ refreshToken, activeProfile, me }: SessionChange & { me: Me }): EarlierRun {
  const secrets = { [SESSION_REFRESH_KEY]: refreshToken, [SESSION_PROFILE_KEY]: activeProfile };
  return {
    stored: [
      ["secureStore.installed", "1"],
      [CACHE_KEYS.me, JSON.stringify(me)],
    ],
    secrets: Object.entries(secrets).flatMap(([key, value]) => (value ? [[key, value]] : [])),
  };
}

let vaultScript: string | undefined;

/** The application's own secure storage, for a page without the application. */
function compileVault(): string {
  const { outputFiles } = buildSync({
    entryPoints: ["src/platform/storage/vault.web.ts"],
    bundle: true,
    write: false,
    format: "iife",
    globalName: "storage",
  });
  return outputFiles[0]?.text ?? "";
}

export async function leaveInBrowser(page: Page, clientUrl: string, { stored, secrets }: EarlierRun) {
  vaultScript ??= compileVault();
  await page.goto(new URL("favicon.svg", clientUrl).href);
  await page.evaluate((entries) => void Object.assign(localStorage, Object.fromEntries(entries)), stored);
  await page.evaluate(
    `${vaultScript}; Promise.all(${JSON.stringify(secrets)}.map((entry) => storage.vault.set(...entry)))`,
  );
}
