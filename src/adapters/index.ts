export * from "./analytics";
export * from "./captcha";
export * from "./passkeys";
export * from "./registry";
export * from "./telemetry";
