import { useEffect, useEffectEvent, useState } from "react";
import { createStreamSession, type PlaybackSessionOptions } from "../../models/playback";
import { useApi } from "../../react/api-provider";
import { usePorts } from "../../react/ports-provider";
import { useLatest } from "../../react/use-latest";

export interface StreamSessionHookOptions extends Omit<PlaybackSessionOptions, "api" | "timers"> {
  /** The session was stopped because the application went to the background. */
  onBackground?(): void;
}

/** A session for what a screen plays, the same for as long as the screen is there. */
export function useStreamSession(options: StreamSessionHookOptions) {
  const api = useApi();
  const { clock, lifecycle } = usePorts();
  const latest = useLatest(options);

  const [session] = useState(() =>
    createStreamSession({
      api,
      timers: clock,
      position: () => latest.current.position(),
      duration: () => latest.current.duration(),
      context: options.context && (() => latest.current.context?.() ?? {}),
      progress: options.progress,
      onEnded: () => latest.current.onEnded?.(),
      onKidsStop: (code) => latest.current.onKidsStop?.(code),
      onBeatAccepted: () => latest.current.onBeatAccepted?.(),
      onAuthRequired: (intent, item) => latest.current.onAuthRequired?.(intent, item),
    }),
  );

  const wentToBackground = useEffectEvent(() => options.onBackground?.());
  useEffect(() => {
    const stopFollowing = lifecycle.subscribe((state) => {
      if (state !== "background" || session.sessionId() === undefined) return;
      void session.stop();
      wentToBackground();
    });
    return () => {
      stopFollowing();
      void session.stop();
    };
  }, [lifecycle, session]);
  return session;
}
