import type { Me } from "vyx-common/models/service";
import { createAccount, getMe, requestCode, setActiveProfile, verifyCode } from "../../api/client";
import { buildConfig } from "../../platform/build-config";
import { appEnv } from "../environment";

const CODE_LOG_READS = 10;
const CODE_LOG_WAIT_MS = 300;

/** What a development build signs in with; see `app.config.ts`. */
interface DevSignInSettings {
  mailDomain: string;
  password?: string;
}

/** Starts a development build signed in, without a person. */
export const skipAuthEnabled = (): boolean => buildConfig().SKIP_AUTH === true;

interface CodeLogLine {
  labels?: { event?: unknown; destination?: unknown; code?: unknown };
}

function parseLine(line: string): CodeLogLine | null {
  try {
    return JSON.parse(line);
  } catch {
    return null;
  }
}

/** The last code that the development service sent to `destination`, from its log of JSON lines. */
export function latestCode(log: string, destination: string): string | undefined {
  const codes = log.split("\n").flatMap((line) => {
    const labels = parseLine(line)?.labels;
    return labels?.event === "otp.console" && labels.destination === destination ? [String(labels.code)] : [];
  });
  return codes.at(-1);
}

async function readCode(destination: string): Promise<string> {
  const { devCodesUrl } = appEnv();
  if (!devCodesUrl) throw new Error("Dev bypass: no code log in this environment");
  for (let read = 0; read < CODE_LOG_READS; read += 1) {
    const log = await fetch(devCodesUrl).then((response) => response.text());
    const code = latestCode(log, destination);
    if (code) return code;
    await new Promise((resolve) => setTimeout(resolve, CODE_LOG_WAIT_MS));
  }
  throw new Error("Dev bypass: code not found in local codes service");
}

async function createThrowAwayAccount(): Promise<void> {
  const { captchaToken, devSignIn } = buildConfig();
  const { mailDomain, password = "" } = devSignIn as DevSignInSettings;
  const address = `dev-bypass-${Date.now()}@${mailDomain}`;
  const { challengeId } = await requestCode(address, String(captchaToken));
  const { next } = await verifyCode(challengeId, await readCode(address));
  if (next !== "create") return;
  await createAccount(challengeId, {
    firstName: "Dev",
    password,
    country: "AE",
    consents: { terms: true, marketing: false },
    ageConfirmed: true,
  });
}

/** The settings that such a start can't do without, by their names in the build's environment. */
function missingSettings(): string[] {
  const { password } = buildConfig().devSignIn as DevSignInSettings;
  const needed = { DEV_CODES_URL: appEnv().devCodesUrl, DEV_SIGN_IN_PASSWORD: password };
  return Object.entries(needed).flatMap(([name, value]) => (value ? [] : [name]));
}

async function withActiveProfile(me: Me): Promise<Me> {
  const [first] = me.profiles;
  return me.activeProfile || !first ? me : setActiveProfile(first.id);
}

/** The device's own account, or a new one made for this start; null when neither can be had. */
export async function devAuthBypass(): Promise<Me | null> {
  if (!skipAuthEnabled()) return null;
  try {
    const held = await getMe().catch(() => null);
    if (held?.signedIn && held.profiles.length > 0) return await withActiveProfile(held);
    await createThrowAwayAccount();
    const made = await getMe();
    return made.signedIn ? await withActiveProfile(made) : null;
  } catch (error) {
    const missing = missingSettings();
    const reason = missing.length > 0 ? `it also needs ${missing.join(" and ")}` : error;
    console.warn("SKIP_AUTH has no effect:", reason);
    return null;
  }
}
