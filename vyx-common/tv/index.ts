export * from "./reading-direction";
