export * from "./account-labels";
export * from "./account-operations";
export * from "./account-options";
export * from "./account-records";
export * from "./account-sections";
export * from "./devices";
