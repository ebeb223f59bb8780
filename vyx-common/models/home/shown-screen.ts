import type { AudienceScreen, PersonalRow } from "../content";
import type { ScreenPolicy, ScreenProfile } from "./screen-query";

/** A screen as its caller holds it, with the device's time of its arrival. */
export interface ShownScreen {
  screen: AudienceScreen;
  receivedAt: number;
  /** The profile that it was fetched or stored for. */
  fetchedFor?: string;
}

export type PersonalRowState =
  { status: "loading" } | { status: "ready"; row: PersonalRow } | { status: "error" };

/** By row key; a row that is absent is loading. */
export type PersonalRowStates = Readonly<Record<string, PersonalRowState | undefined>>;

export function isAudienceScreen(value: unknown): value is AudienceScreen {
  if (typeof value !== "object" || value === null) return false;
  const { key, audience, sections } = value as Partial<AudienceScreen>;
  return typeof key === "string" && typeof audience === "string" && Array.isArray(sections);
}

export function screenFitsProfile(
  { audience }: Pick<AudienceScreen, "audience">,
  profile: ScreenProfile | null,
  policy: ScreenPolicy | null,
  fetchedFor?: string,
): boolean {
  if (!profile) return audience === "signed-out";
  if (profile.kind === "adult") return audience === "adult";
  if (!audience.startsWith("kids-")) return false;
  return policy?.ageBand ? audience === `kids-${policy.ageBand}` : fetchedFor === profile.id;
}

export function personalRowKeys({ audience, sections }: AudienceScreen): string[] {
  if (audience === "signed-out") return [];
  const keys = sections.flatMap(({ personal, rowKey }) => (personal && rowKey ? [rowKey] : []));
  return [...new Set(keys)];
}

/** The screen's own clock, in ms. */
export const screenNow = ({ screen, receivedAt }: ShownScreen, deviceNowMs: number): number =>
  (Date.parse(screen.generatedAt) || receivedAt) + deviceNowMs - receivedAt;

/** The device's time at which the first programme on the screen ends, in ms. */
export function screenEndsAt(shown: ShownScreen): number | undefined {
  const { screen, receivedAt } = shown;
  const startsAt = screenNow(shown, receivedAt);
  const leftMs = screen.sections
    .flatMap(({ items }) => items)
    .flatMap((item) => (item.kind === "channel" && item.onNow ? [Date.parse(item.onNow.end) - startsAt] : []))
    // What had ended before the screen was made, another one wouldn't mend.
    .filter((ms) => ms > 0);
  return leftMs.length > 0 ? receivedAt + Math.min(...leftMs) : undefined;
}

/** The screen with its layout as it is, and on its channels what a newer one says of them. */
export function withChannelsOf(shown: ShownScreen, newer: ShownScreen): ShownScreen {
  const channels = newer.screen.sections
    .flatMap(({ items }) => items)
    .filter(({ kind }) => kind === "channel");
  const newest = new Map(channels.map((channel) => [channel.id, channel]));
  const sections = shown.screen.sections.map((section) => ({
    ...section,
    items: section.items.map((item) =>
      item.kind === "channel" ? (newest.get(item.id) ?? { ...item, onNow: undefined }) : item,
    ),
  }));
  const { generatedAt } = newer.screen;
  return { ...shown, screen: { ...shown.screen, generatedAt, sections }, receivedAt: newer.receivedAt };
}
