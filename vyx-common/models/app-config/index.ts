export * from "./app-config";
