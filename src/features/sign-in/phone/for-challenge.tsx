import { useRoute } from "@react-navigation/native";
import type { ComponentType } from "react";
import { isTV } from "../../../platform/device";
import { StepTimedOut } from "./auth-error";

/** A step's screen, or the way back to sign-in when it was opened without the challenge that it needs. */
export const forChallenge = (Step: ComponentType<{ challengeId: string }>): ComponentType =>
  function ChallengeStep() {
    const { challengeId } = (useRoute().params ?? {}) as { challengeId?: string };
    return challengeId ? <Step challengeId={challengeId} /> : <StepTimedOut />;
  };

/** Where a remote begins in a step: the first control is the switch of languages, which would end the step. */
export const firstField = () => ({ autoFocus: isTV() });
