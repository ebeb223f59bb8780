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
