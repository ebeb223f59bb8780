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

const profileKind = oneOf(["adult", "kids"], "adult");
export type ProfileKind = ValueOf<typeof profileKind>;

export const profileRule = whole(
  record(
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
  ),
);
export interface Profile extends ValueOf<typeof profileRule> {}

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
export interface Me extends ValueOf<typeof account> {}

export const meRule = whole<Me>({
  read(value, visit) {
    const me = account.read(value, visit);
    if (!me) return undefined;
    const { activeProfile: active } = me;
    const { profiles } = value as { profiles?: unknown };
    const sent = Array.isArray(profiles) ? profiles : [undefined];
    if (!active) {
      const isLost = me.profiles.length === 0 && sent.length > 0 && (profiles ?? null) !== null;
      // Without any profile, the viewer would have to make a first one.
      return isLost ? report(visit, "expected a profile that can be read", "profiles") : me;
    }
    if (me.profiles.some(({ id }) => id === active.id)) return me;
    const gap = sent.findIndex((profile) => readValue(profileRule, profile) === undefined);
    if (gap < 0) return me;
    // It may be theirs. Without it a child would count as nobody, and see more than they may.
    return { ...me, profiles: [...me.profiles.slice(0, gap), active, ...me.profiles.slice(gap)] };
  },
});
