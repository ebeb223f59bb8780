import { type AuthStage, PRE_AUTH_ROUTES } from "vyx-common/models/navigation";
import { useSignInUnderWay } from "../app/session/sign-in-under-way";
import { useAuthStage } from "../app/session/use-auth-stage";
import { type RootNavigation, type RootState, useRootState } from "./use-root-state";

/** Whether a screen lies over the first one of signing in, or a link has led past that. */
const isPastSignIn = ({ routes }: RootState) =>
  routes.at(-1)?.name !== "SignIn" && routes.some(({ name }) => PRE_AUTH_ROUTES.has(name));

const hasTabs = ({ routeNames = [] }: RootState) => routeNames.includes("Tabs");

/**
 * The stage whose screens the navigator has. Guest mode turns on and off with the service, and another navigator would
 * begin anew: that waits for who is in the middle of signing in.
 */
export function useNavigatorStage(container: RootNavigation | undefined): AuthStage {
  const stage = useAuthStage();
  const isUnderWay = useSignInUnderWay();
  const signsIn = useRootState(container, isPastSignIn) || isUnderWay;
  const isGuests = useRootState(container, hasTabs);
  if (!signsIn || (stage !== "guest" && stage !== "signed-out")) return stage;
  return isGuests ? "guest" : "signed-out";
}
