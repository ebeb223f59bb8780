import type { TextKey } from "../brand";
import {
  type DescriptorTrack,
  type DescriptorTracks,
  type EngineTrack,
  engineTrack,
  initialTracks,
  type TrackChoice,
  type TrackRole,
} from "../models/playback";

export const TRACK_ROLE_KEY: Readonly<Record<TrackRole, TextKey>> = {
  main: "player.roleMain",
  dub: "player.roleDub",
  subtitle: "player.roleSubtitle",
  caption: "player.roleCaption",
};

/** One track to choose, or subtitles off. */
export interface TrackMenuChip {
  kind: "audio" | "text";
  /** Its focus key. */
  key: string;
  target: "audioTrack" | "captionTrack";
  index: number;
  /** The descriptor's track; null turns subtitles off. */
  id: string | null;
  label: string;
  roleKey?: TextKey;
  selected: boolean;
}

export type TrackPick = Pick<TrackMenuChip, "kind" | "id">;

export interface TrackMenu {
  audio: readonly TrackMenuChip[];
  text: readonly TrackMenuChip[];
}

type Tracks = Partial<DescriptorTracks> | undefined;

const isDescribed = (label: string) => /descri|وصف/i.test(label) || /\bAD\b/.test(label);

const TARGETS = { audio: "audioTrack", text: "captionTrack" } as const;

function chip(
  kind: TrackMenuChip["kind"],
  index: number,
  track: Pick<TrackMenuChip, "id" | "label" | "roleKey">,
  chosenId: string | null | undefined,
): TrackMenuChip {
  const target = TARGETS[kind];
  return { kind, key: `${target}.${index}`, target, index, ...track, selected: track.id === chosenId };
}

const entry = ({ id, label, role }: DescriptorTrack) => ({
  id,
  label,
  ...(role && { roleKey: TRACK_ROLE_KEY[role] }),
});
/** The label of an audio description says what it is. */
const audioEntry = (track: DescriptorTrack) =>
  isDescribed(track.label) ? { id: track.id, label: track.label } : entry(track);

const SUBTITLES_OFF = { id: null, label: "" };

/** The tracks that there is a choice of. */
export function trackMenu(tracks: Tracks, choice: TrackChoice): TrackMenu {
  const { audio = [], text = [] } = tracks ?? {};
  const audioEntries = audio.length < 2 ? [] : audio.map(audioEntry);
  const textEntries = text.length < 1 ? [] : [...text.map(entry), SUBTITLES_OFF];
  return {
    audio: audioEntries.map((track, index) => chip("audio", index, track, choice.audio)),
    text: textEntries.map((track, index) => chip("text", index, track, choice.text)),
  };
}

export const startSelection = (tracks: Tracks, saved?: TrackChoice): TrackChoice =>
  initialTracks(tracks, saved);

export const menuChips = ({ audio, text }: TrackMenu): TrackMenuChip[] => [...audio, ...text];
export const hasMenu = (menu: TrackMenu): boolean => menuChips(menu).length > 0;
export const chipFor = (menu: TrackMenu, key: string): TrackMenuChip | undefined =>
  menuChips(menu).find((candidate) => candidate.key === key);

/** The chip that focus goes to when it enters the menu. */
export function menuEntry({ audio, text }: TrackMenu): TrackMenuChip | undefined {
  const chips = audio.length > 0 ? audio : text;
  return chips.find(({ selected }) => selected) ?? chips[0];
}

/** The choice after a press; the same record when nothing changes. */
export function pickChip(choice: TrackChoice, { kind, id }: TrackPick): TrackChoice {
  if (kind === "text") return choice.text === id ? choice : { ...choice, text: id };
  return id === null || choice.audio === id ? choice : { ...choice, audio: id };
}

/** The part of a track choice that is saved for the next title. */
export function savedPart({ kind, id }: TrackPick): TrackChoice {
  if (kind === "text") return { text: id };
  return id === null ? {} : { audio: id };
}

export const captionsOn = ({ text }: TrackChoice): boolean => text !== null;

const language = ({ language = "" }: EngineTrack) => language.toLowerCase().split(/[-_]/, 1)[0];
const plain = ({ label = "" }: EngineTrack) => label.trim().toLowerCase();

/** An engine often has several tracks of one language, so the label decides first. */
export function engineAudioTrack<Track extends EngineTrack>(
  track: DescriptorTrack,
  engineAudio: readonly Track[],
): Track | undefined {
  const candidates = engineAudio.filter((candidate) => language(candidate) === language(track));
  if (candidates.length < 2) return candidates[0];
  return (
    candidates.find((candidate) => plain(candidate) === plain(track)) ??
    candidates.find(({ label = "" }) => isDescribed(label) === isDescribed(track.label)) ??
    engineTrack(track, candidates)
  );
}

export interface EngineSelection<Track> {
  audio?: Track;
  /** Null turns subtitles off; nothing leaves them as they are. */
  text?: Track | null;
}

/** The engine's tracks for a choice. */
export function engineSelection<Track extends EngineTrack>(
  tracks: Tracks,
  choice: TrackChoice,
  engineTracks: { audio: readonly Track[]; text: readonly Track[] },
): EngineSelection<Track> {
  const audioTrack = tracks?.audio?.find(({ id }) => id === choice.audio);
  const audio = audioTrack && engineAudioTrack(audioTrack, engineTracks.audio);
  if (choice.text === null) return { audio, text: null };
  const textTrack = tracks?.text?.find(({ id }) => id === choice.text);
  return { audio, text: engineTrack(textTrack, engineTracks.text) };
}
