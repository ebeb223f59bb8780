export * from "../../unused/navigation/parse-path";
export * from "./auth-stage";
export * from "./link-params";
export * from "./links";
export * from "./nav-target";
export * from "./pending-intent-store";
export * from "./routes";
export * from "./tabs";
