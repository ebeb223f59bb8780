export {
  countKey,
  countLabel,
  devicesCountKey,
  leftKey,
  ltrIsolate,
  plural,
  pluralKey,
  type ScreenPlatform,
  screenPlatform,
  translator,
} from "../i18n";
export * from "../unused/ports/guest-mode";
export * from "./account";
export * from "./ads";
export * from "./app-config";
export * from "./availability";
export * from "./cache";
export * from "./consent";
export * from "./content";
export * from "./home";
export * from "./live";
export * from "./local-first";
export * from "./matches";
export * from "./memory-ports";
export * from "./my-stuff";
export * from "./navigation";
export * from "./playback";
export * from "./ports";
export * from "./profiles";
export * from "./remote-config";
export * from "./search";
export * from "./service";
export * from "./session";
export * from "./sign-in";
export * from "./startup";
export * from "./title";
export * from "./values";
