/** What the service says of the session beside an answer. Members that are absent change nothing. */
export interface SessionChange {
  accessToken?: string;
  expiresIn?: number;
  refreshToken?: string;
  /** The sign-in step that is still open. */
  pending?: string | null;
  activeProfile?: string | null;
  ended?: boolean;
}
