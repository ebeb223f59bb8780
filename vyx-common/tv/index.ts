export * from "./handler-stack";
export * from "./reading-direction";
export * from "./remote-action";
export * from "./remote-dispatcher";
