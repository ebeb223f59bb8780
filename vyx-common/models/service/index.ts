export * from "./answers";
export * from "./api-client";
export * from "./api-error";
export * from "./http";
export * from "./matches";
export * from "./me";
export * from "./queries";
export * from "./retry";
