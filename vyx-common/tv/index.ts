export * from "./handler-stack";
export * from "./player-notice";
export * from "./reading-direction";
export * from "./remote-action";
export * from "./remote-dispatcher";
export * from "./stream-grants";
