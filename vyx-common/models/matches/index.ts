export * from "../../unused/matches/match-card";
export * from "./live-score";
export * from "./match-list";
export * from "./match-page";
export * from "./match-row";
export * from "./match-score";
export * from "./matches-store";
