import Constants from "expo-constants";

/** As `app.config.ts` names it. */
export const appVersion = (): string => Constants.expoConfig?.version ?? "";
