export type ProfileKind = "adult" | "kids";

export interface Profile {
  id: string;
  name: string;
  kind: ProfileKind;
  /** A tile colour, or "kids". */
  avatarColour: string;
  language: string;
  hasPin: boolean;
  /** Absent counts as on. */
  autoplayNext?: boolean;
  autoplayPreviews?: boolean;
  subtitleSize?: "small" | "medium" | "large";
}

export interface Plan {
  name: string;
  quality: string;
  maxStreams: number;
}

/** The account as the service sees it. */
export interface Me {
  signedIn: boolean;
  profiles: readonly Profile[];
  activeProfile: Profile | null;
  plan?: Plan;
}
