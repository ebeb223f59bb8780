import { type Answer, refuse } from "../http/answer";
import type { Call, Handler } from "../http/router";
import type { Service } from "../service";
import type { Profile } from "../state/records";
import type { Caller, SignedInCaller } from "../state/sessions";

type Answering<Who> = (call: Call, who: Who) => Answer | Promise<Answer>;
export type ProfileCaller = SignedInCaller & { profile: Profile };

const signInNeeded = () => refuse(401, "AUTH_REQUIRED");

/** Who may use an endpoint. An access token that has run out is refused everywhere, so that the client renews it. */
export function createAccess({ sessions }: Pick<Service, "sessions">) {
  const anyone =
    (handler: Answering<Exclude<Caller, { kind: "refused" }>>): Handler =>
    (call) => {
      const caller = sessions.callerOf(call.headers);
      return caller.kind === "refused" ? signInNeeded() : handler(call, caller);
    };
  const signedIn = (handler: Answering<SignedInCaller>): Handler =>
    anyone((call, caller) => (caller.kind === "guest" ? signInNeeded() : handler(call, caller)));
  const withProfile = (handler: Answering<ProfileCaller>): Handler =>
    signedIn((call, caller) =>
      caller.profile
        ? handler(call, { ...caller, profile: caller.profile })
        : refuse(409, "PROFILE_REQUIRED"),
    );
  return { anyone, signedIn, withProfile };
}
