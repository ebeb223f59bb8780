import * as SplashScreen from "expo-splash-screen";

export async function holdSplash(): Promise<void> {
  await SplashScreen.preventAutoHideAsync();
}

export const hideSplash = (): Promise<void> => SplashScreen.hideAsync();
