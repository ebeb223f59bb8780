import {
  flag,
  harmless,
  list,
  number,
  oneOf,
  orElse,
  orNull,
  readValue,
  record,
  report,
  text,
  type ValueOf,
  whole,
} from "../values";

/** Whoever a newer kind is for, they see no more than a child, and change nothing. */
const profileKind = oneOf(["adult", "kids"], "kids");
export type ProfileKind = ValueOf<typeof profileKind>;

const profileFields = record(
  { id: text, name: text, kind: profileKind },
  {
    /** A tile colour, or "kids". */
    avatarColour: orElse(harmless(text), "tile-lapis"),
    hasPin: orElse(flag, false),
    language: orElse(harmless(text), "en"),
    /** Absent counts as on. */
    autoplayNext: harmless(flag),
    autoplayPreviews: harmless(flag),
    subtitleSize: harmless(oneOf(["small", "medium", "large"])),
  },
);

export interface Profile extends ValueOf<typeof profileFields> {
  /** The service knows them as of a kind that this client doesn't know. */
  isOfNewerKind?: true;
}

export const profileRule = whole<Profile>({
  read(value, visit) {
    const profile = profileFields.read(value, visit);
    if (!profile || profile.kind === (value as Profile).kind) return profile;
    return { ...profile, isOfNewerKind: true };
  },
});

const plan = record({ name: text, quality: text, maxStreams: number });
export interface Plan extends ValueOf<typeof plan> {}

const account = record(
  { signedIn: flag },
  {
    profiles: orElse(list(harmless(profileRule)), []),
    /** Who watches decides what they may see: the account is of no use while that can't be read. */
    activeProfile: orNull(profileRule),
    plan: harmless(plan),
  },
);

/** The account as the service sees it. */
export interface Me extends ValueOf<typeof account> {
  /** Not all of its profiles could be read: one that isn't listed may exist all the same. */
  isIncomplete?: true;
}

export const meRule = whole<Me>({
  read(value, visit) {
    const me = account.read(value, visit);
    if (!me) return undefined;
    const { profiles: sent } = value as { profiles?: unknown };
    const isUnreadable = (profile: unknown) => readValue(profileRule, profile) === undefined;
    const gap = Array.isArray(sent) ? sent.findIndex(isUnreadable) : 0;
    if (gap < 0) return me;
    const { activeProfile: active, profiles } = me;
    if (!active && profiles.length === 0 && Array.isArray(sent)) {
      // Without any profile, the viewer would have to make a first one.
      return report(visit, "expected a profile that can be read", "profiles");
    }
    if (!active || profiles.some(({ id }) => id === active.id)) return { ...me, isIncomplete: true };
    // The gap may be theirs. Left out, a child would count as nobody, and see more than they may.
    const filled = [...profiles.slice(0, gap), active, ...profiles.slice(gap)];
    return { ...me, profiles: filled, isIncomplete: true };
  },
});
