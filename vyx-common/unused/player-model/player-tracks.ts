import { engineTrack, type TrackChoice } from "../../models/playback/controls/track-choice";
import type { PlaybackSnapshot } from "../../models/playback/playback-snapshot";
import type { PlayerEngine } from "../../models/playback/player-engine";

export interface PlayerTracksOptions {
  snapshot(): PlaybackSnapshot;
  engine(): PlayerEngine | undefined;
  change(choice: TrackChoice): void;
  save(choice: TrackChoice): void;
}

/** The viewer's audio and subtitles, and the engine's tracks for them. */
export function createPlayerTracks({ snapshot, engine, change, save }: PlayerTracksOptions) {
  let lastText: string | undefined;

  function apply() {
    const player = engine();
    if (!player) return;
    const { tracks, audio, text } = snapshot();
    const find = (of: typeof tracks.audio, id: string | null | undefined) =>
      of.find((track) => track.id === id);
    const audioTrack = engineTrack(find(tracks.audio, audio), player.audioTracks());
    if (audioTrack) player.selectAudioTrack(audioTrack);
    player.selectTextTrack(engineTrack(find(tracks.text, text), player.textTracks()) ?? null);
  }

  function choose(choice: TrackChoice) {
    change(choice);
    apply();
    save(choice);
  }

  function selectText(id: string | null) {
    if (id !== null && !snapshot().tracks.text.some((track) => track.id === id)) return;
    if (id !== null) lastText = id;
    choose({ text: id });
  }

  return {
    apply,
    /** A title begins with what the viewer chose for it. */
    opened(saved: TrackChoice | undefined) {
      const { text } = snapshot();
      if (text !== null) lastText = text;
      else if (saved?.text === null) lastText = undefined;
    },
    selectAudio(id: string) {
      if (snapshot().tracks.audio.some((track) => track.id === id)) choose({ audio: id });
    },
    selectText,
    toggleSubtitles() {
      const { text, tracks } = snapshot();
      const last = tracks.text.find(({ id }) => id === lastText) ?? tracks.text[0];
      if (text !== null) selectText(null);
      else if (last) selectText(last.id);
    },
  };
}
