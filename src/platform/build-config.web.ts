import Constants from "expo-constants";

export type BuildConfig = Readonly<Record<string, unknown>>;

/** What `app.config.ts` was built with. A page that carries a record of its own has that one instead. */
export function buildConfig(): BuildConfig {
  const own = document.getElementById("build-config")?.textContent;
  return own ? parse(own) : (Constants.expoConfig?.extra ?? {});
}

// A broken record counts as an empty one: the start then stops on the missing environment and says so.
function parse(text: string): BuildConfig {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}
