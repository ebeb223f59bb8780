import type { DescriptorTracks, PlayerEngine, TrackChoice } from "vyx-common/models/playback";
import {
  engineSelection,
  pickChip,
  savedPart,
  startSelection,
  type TrackMenu,
  type TrackPick,
  trackMenu,
} from "vyx-common/tv";

export interface TitleTracksOptions {
  tracks: DescriptorTracks | undefined;
  /** The engine, once its stream is loaded. */
  engine(): PlayerEngine | undefined;
  load(): Promise<TrackChoice | undefined>;
  save(part: TrackChoice): void;
  onChange(): void;
}

/** The audio and subtitles of a title that plays, as its viewer wants them. */
export function createTitleTracks(options: TitleTracksOptions) {
  const { engine, load, save, onChange } = options;
  let { tracks } = options;
  let choice = startSelection(tracks);
  let menu = trackMenu(tracks, choice);
  let isPicked = false;

  function apply() {
    const player = engine();
    if (!player) return;
    const engineTracks = { audio: player.audioTracks(), text: player.textTracks() };
    const { audio, text } = engineSelection(tracks, choice, engineTracks);
    if (audio) player.selectAudioTrack(audio);
    if (text !== undefined) player.selectTextTrack(text);
  }

  function choose(next: TrackChoice) {
    choice = next;
    menu = trackMenu(tracks, choice);
    apply();
    onChange();
  }

  /** The viewer's choice from earlier, unless they have chosen meanwhile. */
  async function open() {
    const saved = await load();
    if (!isPicked) choose(startSelection(tracks, saved));
  }

  return {
    choice: () => choice,
    menu: (): TrackMenu => menu,
    apply,
    open,
    /** The title already plays when the service names them. */
    update(named: DescriptorTracks | undefined) {
      if (named === tracks) return;
      tracks = named;
      void open();
    },
    pick(chip: TrackPick) {
      const next = pickChip(choice, chip);
      if (next === choice) return;
      isPicked = true;
      choose(next);
      save(savedPart(chip));
    },
  };
}
