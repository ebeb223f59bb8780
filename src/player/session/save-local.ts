import type { LocalFirstStore } from "vyx-common/models/local-first";
import { positionParam } from "vyx-common/models/playback";

/** Where the progress of a playback may be kept on the device. */
export interface LocalProgressTarget {
  /** The title or the episode. */
  itemId: string;
  /** The series of an episode. */
  titleId?: string;
  position(): number | undefined;
  duration(): number | undefined;
  store: Pick<LocalFirstStore, "saveProgress"> &
    Partial<Pick<LocalFirstStore, "noteProgress" | "confirmProgress" | "owner">>;
}

type Save = LocalFirstStore["saveProgress"];

/** True once the position is kept on the device, by default to be sent from there. */
export function saveLocal(
  local: LocalProgressTarget | undefined,
  save: Save | undefined = local?.store.saveProgress,
): boolean {
  const positionSec = positionParam(local?.position());
  const durationSec = local?.duration() ?? 0;
  if (!local || !save || positionSec === undefined || !(durationSec > 0)) return false;
  const { itemId, titleId } = local;
  const position = { positionSec, durationSec: Math.round(durationSec), ...(titleId && { titleId }) };
  try {
    save(itemId, position);
    return true;
  } catch {
    return false;
  }
}

/** Stores a position that the session will send: that can take long, or be lost with the process. */
export const noteLocal = (local: LocalProgressTarget | undefined): boolean =>
  local?.store.noteProgress !== undefined && saveLocal(local, local.store.noteProgress);

/** The target as it is now, for a time when the player is gone and somebody else may be watching. */
export function frozenTarget(local: LocalProgressTarget | undefined): LocalProgressTarget | undefined {
  if (!local) return undefined;
  const { store } = local;
  const position = local.position();
  const duration = local.duration();
  const owner = store.owner?.();
  const isOwners = () => store.owner?.() === owner;
  return {
    ...local,
    position: () => (isOwners() ? position : undefined),
    duration: () => duration,
    store: {
      ...store,
      confirmProgress(itemId) {
        if (isOwners()) store.confirmProgress?.(itemId);
      },
    },
  };
}
