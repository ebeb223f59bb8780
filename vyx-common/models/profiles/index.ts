export * from "./kids-policy";
export * from "./profile-tile";
