export * from "./interactive-at";
export * from "./launch-schedule";
export * from "./startup-tracker";
