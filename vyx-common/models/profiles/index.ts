export * from "./kids-policy";
