export * from "../../unused/account/account-operations";
export * from "./account-labels";
export * from "./account-options";
export * from "./account-records";
export * from "./account-sections";
export * from "./devices";
