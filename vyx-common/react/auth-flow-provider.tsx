import { createContext, type ReactNode, useMemo, useState } from "react";
import type { CodeChallenge } from "../models/service";
import type { PendingAccount } from "../models/session";
import { usePorts } from "./ports-provider";
import { useRequired } from "./use-required";

/** Who is signing in, as the form gave it. */
export interface AuthFlowIdentity {
  mode: "email" | "phone";
  /** As sent to the service. */
  identifier: string;
  /** As displayed. */
  shown: string;
  dialCode: string;
}

export interface HeldChallenge extends CodeChallenge {
  sentAtMs: number;
}

/** One sign-in, carried from screen to screen. */
export interface AuthFlowState {
  /** "identify", "code", or a verified stage that the caller set. */
  stage: string;
  identity: AuthFlowIdentity | null;
  /** Begins a new sign-in: the challenge and the verified stage go. */
  setIdentity(identity: AuthFlowIdentity | null): void;
  challenge: HeldChallenge | null;
  setChallenge(challenge: CodeChallenge | null): void;
  /** "done" ends the sign-in. */
  setVerified(stage: string): void;
  /** A new account that waits for its first profile; it outlives the sign-in. */
  pending: PendingAccount | null;
  setPending(pending: PendingAccount | null): void;
  reset(): void;
}

interface Journey {
  identity: AuthFlowIdentity | null;
  challenge: HeldChallenge | null;
  verified: string | null;
}

const START: Journey = { identity: null, challenge: null, verified: null };

function stageOf({ identity, challenge, verified }: Journey): string {
  if (verified !== null) return verified;
  return identity && challenge ? "code" : "identify";
}

const AuthFlowContext = createContext<AuthFlowState | null>(null);

export function AuthFlowProvider({ children }: { children?: ReactNode }) {
  const { clock } = usePorts();
  const [journey, setJourney] = useState(START);
  const [pending, setPending] = useState<PendingAccount | null>(null);

  const steps = useMemo(() => {
    const reset = () => setJourney(START);
    return {
      reset,
      setIdentity: (identity: AuthFlowIdentity | null) => setJourney({ ...START, identity }),
      setChallenge(challenge: CodeChallenge | null) {
        const held = challenge && { ...challenge, sentAtMs: clock.now() };
        setJourney(({ identity }) => ({ identity, challenge: held, verified: null }));
      },
      setVerified(stage: string) {
        if (stage === "done") reset();
        else setJourney((current) => ({ ...current, verified: stage }));
      },
    };
  }, [clock]);

  const state = useMemo<AuthFlowState>(() => {
    const { identity, challenge } = journey;
    return { ...steps, stage: stageOf(journey), identity, challenge, pending, setPending };
  }, [steps, journey, pending]);
  return <AuthFlowContext value={state}>{children}</AuthFlowContext>;
}

export const useAuthFlow = () => useRequired(AuthFlowContext, "useAuthFlow outside AuthFlowProvider");
