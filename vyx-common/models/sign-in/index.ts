export * from "./identity-text";
export * from "./password-strength";
