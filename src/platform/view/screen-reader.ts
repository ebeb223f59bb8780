import { AccessibilityInfo } from "react-native";
import { accessibilitySetting } from "./accessibility-setting";

/** Whether a screen reader is on. Always false in browsers, which don't expose it. */
export const useScreenReader = accessibilitySetting("screenReaderChanged", () =>
  AccessibilityInfo.isScreenReaderEnabled(),
);
