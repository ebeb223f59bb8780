import { useEffect, useEffectEvent, useRef } from "react";
import type { BrowserVideoPlayer } from "./video-player.web";
import type { VideoPlayer } from "./video-player-port";

export interface VideoSurfaceProps {
  player: VideoPlayer;
  isInFront?: boolean;
  onFirstFrame?(): void;
}

const FILL = { position: "absolute", inset: 0 } as const;

/** A player's picture, whole, in the middle of the view around it. */
export function VideoSurface({ player, onFirstFrame }: VideoSurfaceProps) {
  const place = useRef<HTMLDivElement>(null);
  const firstFrame = useEffectEvent(() => onFirstFrame?.());

  useEffect(() => {
    const { element } = player as BrowserVideoPlayer;
    Object.assign(element.style, { width: "100%", height: "100%", objectFit: "contain" });
    place.current?.append(element);
    // Earlier frames are those of the stream's start, which a viewer who resumes must not see.
    element.addEventListener("playing", firstFrame, { once: true });
    return () => {
      element.removeEventListener("playing", firstFrame);
      element.remove();
    };
  }, [player]);

  return <div ref={place} aria-hidden style={FILL} />;
}
