export * from "../../unused/my-stuff/row-operations";
export * from "./card-removal";
export * from "./my-stuff-card";
export * from "./my-stuff-tabs";
export * from "./my-stuff-texts";
export * from "./row-edits";
export * from "./row-items";
export * from "./with-local-model";
