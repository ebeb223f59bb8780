import type { EngineTrack } from "vyx-common/models/playback";

const isSameTrack = (a: EngineTrack, b: EngineTrack) =>
  a.language === b.language && (a.label ?? "") === (b.label ?? "");

export const matchingTrack = <Track extends EngineTrack>(
  tracks: readonly Track[],
  wanted: EngineTrack | null,
): Track | undefined => (wanted ? tracks.find((track) => isSameTrack(track, wanted)) : undefined);

export const asEngineTracks = (tracks: readonly EngineTrack[]): EngineTrack[] =>
  tracks.map(({ language, label }) => ({ language, label }));

export const languagesOf = (tracks: readonly EngineTrack[]): string[] => [
  ...new Set(tracks.flatMap(({ language }) => language || [])),
];
