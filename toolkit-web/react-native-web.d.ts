// The browser toolkit ships no types; its exports are React Native's.
declare module "react-native-web" {
  export * from "react-native";
}
