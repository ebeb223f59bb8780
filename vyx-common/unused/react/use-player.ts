import { useEffect, useState } from "react";
import {
  createPlayerModel,
  IDLE_SNAPSHOT,
  type PlaybackSnapshot,
  type PlayerModel,
  type PlayerModelOptions,
  type PlayItem,
  playItemKey,
} from "../../models/playback";
import { useApi } from "../../react/api-provider";
import { usePorts } from "../../react/ports-provider";
import { useLatest } from "../../react/use-latest";

export type PlayerOptions = Omit<PlayerModelOptions, "api" | "timers" | "createEngine">;

interface ShownPlayer {
  snapshot: PlaybackSnapshot;
  /** Absent while there is nothing to play. */
  model?: PlayerModel;
}

const NOTHING: ShownPlayer = { snapshot: IDLE_SNAPSHOT };

/** Plays an item for as long as the screen shows it. Another item gets another player. */
export function usePlayer(item: PlayItem | null | undefined, options: PlayerOptions = {}): ShownPlayer {
  const api = useApi();
  const { clock, lifecycle, createEngine } = usePorts();
  const [shown, setShown] = useState(NOTHING);
  const latest = useLatest({ item, options });
  const key = item ? playItemKey(item) : undefined;

  useEffect(() => {
    const { item: wanted, options: given } = latest.current;
    if (key === undefined || !wanted) return;
    let isShown = true;
    const heard = () => latest.current.options;
    const model: PlayerModel = createPlayerModel({
      ...given,
      api,
      timers: clock,
      createEngine,
      onChange(snapshot) {
        if (!isShown) return;
        setShown({ snapshot, model });
        heard().onChange?.(snapshot);
      },
      onNext: (target, how) => heard().onNext?.(target, how),
      onKidsStop: (code) => heard().onKidsStop?.(code),
      onAuthRequired: (intent, refused) => heard().onAuthRequired?.(intent, refused),
      onToggleFullscreen: () => heard().onToggleFullscreen?.(),
    });
    setShown({ snapshot: model.snapshot(), model });
    void model.start(wanted);
    const stopFollowing = lifecycle.subscribe((state) => {
      if (state === "background") void model.leave();
    });
    return () => {
      isShown = false;
      stopFollowing();
      void model.leave();
      setShown(NOTHING);
    };
  }, [key, api, clock, lifecycle, createEngine]);
  return shown;
}
