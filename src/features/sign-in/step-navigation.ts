import { type ParamListBase, useNavigation } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import type { SignInMode } from "vyx-common/models/sign-in";

export interface SignInParams {
  mode?: SignInMode;
  returnTo?: string;
}

export type StepNavigation = NativeStackNavigationProp<ParamListBase>;

export const useStepNavigation = () => useNavigation<StepNavigation>();

/** Begins signing in once more, with nothing to go back to. */
export const startAgain = (navigation: StepNavigation): void =>
  navigation.reset({ index: 0, routes: [{ name: "SignIn" }] });

/** Resolves once the viewer is on the step: its next screen must not cover one that they opened meanwhile. */
export const untilFocused = (navigation: StepNavigation): Promise<void> =>
  new Promise((resolve) => {
    if (navigation.isFocused()) return resolve();
    const unsubscribe = navigation.addListener("focus", () => {
      unsubscribe();
      resolve();
    });
  });
