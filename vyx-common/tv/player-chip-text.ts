import type { TextKey } from "../brand";
import type { Translate } from "../i18n";
import type { TrackMenuChip } from "./player-track-menu";

const SUFFIX_KEYS: Partial<Record<TextKey, TextKey>> = {
  "player.roleMain": "player.chipMain",
  "player.roleDub": "player.chipDub",
  "player.roleCaption": "player.chipCaption",
};

export const chipSuffixKey = ({ roleKey }: Pick<TrackMenuChip, "roleKey">): TextKey | undefined =>
  roleKey && SUFFIX_KEYS[roleKey];

/** Text on a track's chip. */
export function chipText(
  chip: Pick<TrackMenuChip, "id" | "label" | "roleKey">,
  t: Translate,
): { label: string; suffix?: string } {
  const suffixKey = chipSuffixKey(chip);
  return {
    label: chip.id === null ? t("player.subtitlesOff") : chip.label,
    ...(suffixKey && { suffix: t(suffixKey) }),
  };
}
