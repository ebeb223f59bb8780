export * from "./account-records";
