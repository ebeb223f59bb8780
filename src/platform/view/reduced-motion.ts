import { AccessibilityInfo } from "react-native";
import { accessibilitySetting } from "./accessibility-setting";

export const isMotionReduced = (): Promise<boolean> => AccessibilityInfo.isReduceMotionEnabled();

export const useReducedMotion = accessibilitySetting("reduceMotionChanged", isMotionReduced);
