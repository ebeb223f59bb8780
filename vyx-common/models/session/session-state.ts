import type { Me, Profile } from "../service";

/** "server", "viewer", or a caller's own reason. */
export type EndedBy = "server" | "viewer" | (string & {});

/** What the session provider offers to the tree. */
export interface SessionState {
  me: Me | null;
  /** A cached account or an outcome is there. */
  known: boolean;
  /** The active profile only while it is among the account's profiles. */
  activeProfile: Profile | null;
  profiles: readonly Profile[];
  /** Null while an account is signed in. */
  endedBy: EndedBy | null;
  /** Asks the service for the account again; never fails. */
  refresh(options?: { endedBy?: EndedBy }): Promise<void>;
  /** Fails with the service's `ApiError` and then leaves the account as it was. */
  selectProfile(profileId: string, pin?: string): Promise<void>;
  signOut(reason?: EndedBy): Promise<void>;
}
