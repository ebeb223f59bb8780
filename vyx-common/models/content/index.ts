export * from "./content-reads";
export * from "./release";
