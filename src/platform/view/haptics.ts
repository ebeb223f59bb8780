import { ImpactFeedbackStyle, impactAsync } from "expo-haptics";

export const lightTap = (): Promise<void> => impactAsync(ImpactFeedbackStyle.Light);
