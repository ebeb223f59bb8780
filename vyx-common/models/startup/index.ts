export * from "./interactive-at";
export * from "./startup-tracker";
