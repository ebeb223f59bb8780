import { AccessibilityInfo } from "react-native";
import { accessibilitySetting } from "./accessibility-setting";

/** Whether the screen is read out. Browsers don't tell. */
export const useScreenReader = accessibilitySetting("screenReaderChanged", () =>
  AccessibilityInfo.isScreenReaderEnabled(),
);
