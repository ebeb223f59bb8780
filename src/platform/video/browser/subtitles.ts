const FRAME: Partial<CSSStyleDeclaration> = {
  position: "absolute",
  left: "5%",
  right: "5%",
  textAlign: "center",
  whiteSpace: "pre-line",
  fontSize: "5cqmin",
  lineHeight: "1.35",
  color: "#ffffff",
};
const CUE: Partial<CSSStyleDeclaration> = {
  padding: "0 0.3em",
  // Each line gets its own ground, and the direction of its own words.
  boxDecorationBreak: "clone",
  unicodeBidi: "plaintext",
  backgroundColor: "rgba(0, 0, 0, 0.75)",
};

function drawCue(cue: VTTCue): HTMLElement {
  const line = document.createElement("div");
  const text = document.createElement("span");
  Object.assign(text.style, CUE);
  text.append(cue.getCueAsHTML());
  line.append(text);
  return line;
}

/** Draws a video's subtitles into a view: the browser's own stand on the bottom edge, under whatever lies there. */
export function drawSubtitles({ textTracks }: HTMLVideoElement, view: HTMLElement): () => void {
  const drawing = new AbortController();
  const { signal } = drawing;

  function draw() {
    const chosen = [...textTracks].filter(({ mode }) => mode === "hidden");
    const cues = chosen.flatMap(({ activeCues }) => [...(activeCues ?? [])]);
    view.replaceChildren(...cues.map((cue) => drawCue(cue as VTTCue)));
  }

  const follow = (track: TextTrack) => track.addEventListener("cuechange", draw, { signal });
  for (const track of textTracks) follow(track);
  textTracks.addEventListener("addtrack", ({ track }) => track && follow(track), { signal });
  textTracks.addEventListener("change", draw, { signal });
  Object.assign(view.style, FRAME);
  draw();
  return () => drawing.abort();
}
