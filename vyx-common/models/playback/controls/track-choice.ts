import type { DescriptorTrack, DescriptorTracks } from "../playback-descriptor";
import type { EngineTrack } from "../player-engine";

/** Descriptor track ids. */
export interface TrackChoice {
  audio?: string;
  /** Null for subtitles off. */
  text?: string | null;
}

const has = (tracks: readonly DescriptorTrack[], id: string | null | undefined): id is string =>
  Boolean(id) && tracks.some((track) => track.id === id);

/** Initial tracks of a title. Subtitles stay off unless the viewer chose some that it has. */
export function initialTracks(
  { audio = [], text = [] }: Partial<DescriptorTracks> = {},
  saved?: TrackChoice,
): TrackChoice {
  const main = audio.find(({ role }) => role === "main") ?? audio[0];
  const audioId = has(audio, saved?.audio) ? saved?.audio : main?.id;
  return {
    ...(audioId !== undefined && { audio: audioId }),
    text: has(text, saved?.text) ? saved.text : null,
  };
}

const CAPTIONS = /sdh|cc|deaf|hearing|caption/i;

const primaryLanguage = (language: string | undefined) => language?.toLowerCase().split(/[-_]/, 1)[0];

const isSameLabel = (a = "", b = "") => a.trim().toLowerCase() === b.trim().toLowerCase();

/** The engine's counterpart of a track in the descriptor. */
export function engineTrack<Track extends EngineTrack>(
  track: DescriptorTrack | undefined,
  engineTracks: readonly Track[],
): Track | undefined {
  const wanted = primaryLanguage(track?.language);
  if (!track || !wanted) return undefined;
  const candidates = engineTracks.filter(({ language }) => primaryLanguage(language) === wanted);
  if (candidates.length < 2) return candidates[0];
  if (track.role === "main" || track.role === "dub") {
    const named = candidates.find(({ label }) => isSameLabel(label, track.label));
    if (named) return named;
  }
  const captions = candidates.find(({ label = "" }) => CAPTIONS.test(label));
  if (track.role === "caption") return captions ?? candidates[0];
  return candidates.find((candidate) => candidate !== captions);
}
