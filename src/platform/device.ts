/*
 * Tells TVs from other devices and names their platform "android-tv".
 */
import { Platform } from "react-native";

export const isTV = (): boolean => Platform.isTV === true;

export const tvPlatform = (): "android-tv" | null => (isTV() ? "android-tv" : null);
