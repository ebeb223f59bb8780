export * from "./nav-target";
