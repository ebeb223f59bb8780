export { checkReferences } from "./check-references";
export * from "./content-reads";
export * from "./release";
export * from "./validate-release";
export { MAX_RELEASE_ERRORS } from "./value-rules";
