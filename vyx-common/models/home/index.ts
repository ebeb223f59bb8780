export * from "./card-item";
export * from "./home-block";
