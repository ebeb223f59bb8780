export * from "./track-prefs";
