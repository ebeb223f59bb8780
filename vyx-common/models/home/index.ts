export * from "./build-cards";
export * from "./build-home";
export * from "./card-item";
export * from "./card-labels";
export * from "./home-block";
export * from "./screen-model";
export * from "./screen-query";
export * from "./shown-screen";
