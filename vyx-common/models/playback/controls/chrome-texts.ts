import type { Translate } from "../../../i18n";
import type { PlaybackDescriptor } from "../playback-descriptor";

const twoDigits = (value: number) => String(value).padStart(2, "0");

/** "4:05", from an hour up "1:04:05". */
export function clock(seconds: number): string {
  const total = Math.floor(Math.max(0, seconds));
  const hours = Math.floor(total / 3600);
  const minutes = Math.floor(total / 60) % 60;
  const rest = twoDigits(total % 60);
  return hours > 0 ? `${hours}:${twoDigits(minutes)}:${rest}` : `${minutes}:${rest}`;
}

export const remainingLabel = (positionSec: number, durationSec: number): string =>
  `-${clock(durationSec - positionSec)}`;

export const speedText = (speed: number): string => `${speed}×`;

export const episodeLine = (
  { seasonNumber, episodeNumber }: Pick<PlaybackDescriptor, "seasonNumber" | "episodeNumber">,
  t: Translate,
): string | undefined =>
  seasonNumber && episodeNumber ? t("player.episodeLine", { s: seasonNumber, e: episodeNumber }) : undefined;
