// The browser toolkit ships no types; its exports are React Native's.
declare module "react-native-web" {
  export * from "react-native";
  /** An element of the page with React Native's properties and styles. */
  export function unstable_createElement(
    tag: string,
    props: Readonly<Record<string, unknown>>,
  ): import("react").ReactElement;
}
