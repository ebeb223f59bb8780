/*
 * Keeps the track choice for a title: the profile's saved choice is loaded and fitted to the
 * page's tracks, and a menu is built from the result. A pick changes the menu at once and is saved
 * in the background.
 */
import { useEffect, useMemo, useRef, useState } from "react";
import type { TitlePage } from "vyx-common/models/content";
import type { TrackChoice } from "vyx-common/models/playback";
import {
  pickChip,
  savedPart,
  startSelection,
  type TrackMenuChip,
  titleTracks,
  trackMenu,
} from "vyx-common/tv";
import { useI18n } from "../../../app/locale-provider";
import { useActiveProfile } from "../../../app/session/session-provider";
import { loadTrackChoice, saveTrackChoice } from "../../../player/tracks";

/** The audio and subtitles that the viewer's next playback begins with. */
export function useTrackChoice(page: TitlePage) {
  const { t } = useI18n();
  const profileId = useActiveProfile()?.id;
  const tracks = useMemo(() => titleTracks(page, t), [page, t]);
  const [choice, setChoice] = useState<TrackChoice>({ text: null });
  const hasPicked = useRef(false);

  useEffect(() => {
    let isLatest = true;
    // A load may finish late. It is dropped if the tracks or profile have changed since, or if the
    // viewer has already picked, whose choice must not be overwritten.
    void loadTrackChoice(profileId).then((saved) => {
      if (isLatest && !hasPicked.current) setChoice(startSelection(tracks, saved));
    });
    return () => {
      isLatest = false;
    };
  }, [tracks, profileId]);

  return {
    menu: useMemo(() => trackMenu(tracks, choice), [tracks, choice]),
    pick(chip: TrackMenuChip) {
      const next = pickChip(choice, chip);
      // The same object back means that the chip changed nothing, so there is nothing to save.
      if (next === choice) return;
      hasPicked.current = true;
      setChoice(next);
      void saveTrackChoice(profileId, savedPart(chip));
    },
    /** The player may have changed the choice: with the next page it is read again. */
    letGo() {
      // Loads nothing itself; it lets the next load, started by new tracks or another profile,
      // take effect.
      hasPicked.current = false;
    },
  };
}
