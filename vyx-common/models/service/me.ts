import {
  flag,
  harmless,
  list,
  number,
  oneOf,
  orElse,
  orNull,
  record,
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

/** The account as the service sees it. */
export const meRule = whole(
  record(
    { signedIn: flag },
    {
      profiles: orElse(list(harmless(profileRule)), []),
      /** Who watches decides what they may see: the account is of no use while that can't be read. */
      activeProfile: orNull(profileRule),
      plan: harmless(plan),
    },
  ),
);
export interface Me extends ValueOf<typeof meRule> {}
