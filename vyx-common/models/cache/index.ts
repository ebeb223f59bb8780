export * from "../../unused/cache/online-store";
export * from "./app-cache";
