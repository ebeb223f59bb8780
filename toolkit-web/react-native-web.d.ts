// The browser toolkit ships no types; its exports are React Native's.
declare module "react-native-web" {
  export * from "react-native";
  /** An element of the page with React Native's properties and styles. */
  export function unstable_createElement(
    tag: string,
    props: Readonly<Record<string, unknown>>,
    options?: { writingDirection: "ltr" | "rtl" },
  ): import("react").ReactElement;
  export function useLocaleContext(): { direction: "ltr" | "rtl" };
}

declare module "react-native-web/dist/modules/usePressEvents" {
  /** The handlers with which a view tells presses from other touches, clicks and keys. */
  export default function usePressEvents(
    view: import("react").RefObject<unknown>,
    config: Readonly<Record<string, unknown>>,
  ): import("react-native").ViewProps;
}
