export * from "./app-cache";
export * from "./online-store";
