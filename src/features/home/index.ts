export * from "./app-blocks";
export * from "./app-cards";
export * from "./app-target";
export * from "./home-kind";
export * from "./use-profile-policy";
