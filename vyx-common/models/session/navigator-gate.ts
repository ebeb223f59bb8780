import { type AuthStage, SIGNED_IN_STAGES } from "../navigation";

/** The root navigator remounts whenever `key` changes, and keeps its stack otherwise. */
export interface NavigatorGate {
  key: string;
  /** Counts the sign-outs. */
  epoch: number;
  stage: AuthStage;
}

export function nextGate(previous: NavigatorGate | null, stage: AuthStage): NavigatorGate {
  if (stage === "unknown") return previous ? { ...previous, stage } : { key: "pending", epoch: 0, stage };

  const signedOut = previous !== null && SIGNED_IN_STAGES.has(previous.stage) && !SIGNED_IN_STAGES.has(stage);
  const epoch = (previous?.epoch ?? 0) + (signedOut ? 1 : 0);
  const key = stage === "signed-out" ? stage : `app-${epoch}`;
  const unchanged = previous?.key === key && previous.epoch === epoch && previous.stage === stage;
  return unchanged ? previous : { key, epoch, stage };
}
