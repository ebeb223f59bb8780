export * from "./age-band";
export * from "./kids-policy";
export * from "./profile-tile";
