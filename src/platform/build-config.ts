import Constants from "expo-constants";

export type BuildConfig = Readonly<Record<string, unknown>>;

/** What `app.config.ts` was built with. */
export const buildConfig = (): BuildConfig => Constants.expoConfig?.extra ?? {};
