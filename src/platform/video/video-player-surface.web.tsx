import { useEffect, useEffectEvent, useRef } from "react";
import { drawSubtitles } from "./browser/subtitles";
import type { BrowserVideoPlayer } from "./video-player.web";
import type { VideoPlayer } from "./video-player-port";

export interface VideoSurfaceProps {
  player: VideoPlayer;
  isInFront?: boolean;
  coveredHeight?: number;
  onFirstFrame?(): void;
}

const FILL = { position: "absolute", inset: 0, containerType: "size" } as const;
const SUBTITLE_GAP = 8;

/** A player's picture, whole, in the middle of the view around it. */
export function VideoSurface({ player, coveredHeight = 0, onFirstFrame }: VideoSurfaceProps) {
  const place = useRef<HTMLDivElement>(null);
  const subtitles = useRef<HTMLDivElement>(null);
  const firstFrame = useEffectEvent(() => onFirstFrame?.());

  useEffect(() => {
    const { element } = player as BrowserVideoPlayer;
    Object.assign(element.style, { width: "100%", height: "100%", objectFit: "contain" });
    place.current?.prepend(element);
    const stopSubtitles = subtitles.current && drawSubtitles(element, subtitles.current);
    // Earlier frames are those of the stream's start, which a viewer who resumes must not see.
    element.addEventListener("playing", firstFrame, { once: true });
    return () => {
      stopSubtitles?.();
      element.removeEventListener("playing", firstFrame);
      element.remove();
    };
  }, [player]);

  return (
    <div ref={place} aria-hidden style={FILL}>
      <div ref={subtitles} style={{ bottom: `max(5%, ${coveredHeight + SUBTITLE_GAP}px)` }} />
    </div>
  );
}
