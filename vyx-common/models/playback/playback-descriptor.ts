/** An ad break that the service inserted into the stream; its times are the stream's. */
export interface ServerAdBreak {
  id: string;
  startSec: number;
  durationSec: number;
  adCount: number;
  skippable: boolean;
  /** A waiting picture in place of ads. */
  slate: boolean;
}

export interface AdPlan {
  /** "ssai" ads are part of the stream, "csai" ones are played by the device. */
  mode: "none" | "ssai" | "csai";
  breaks: readonly ServerAdBreak[];
  csai?: { prerollEnabled: boolean; maxMidrollAds: number };
  personalised: boolean;
}

export const NO_ADS: AdPlan = Object.freeze({ mode: "none", breaks: Object.freeze([]), personalised: false });

export type TrackRole = "main" | "dub" | "subtitle" | "caption";

export interface DescriptorTrack {
  id: string;
  label: string;
  role: TrackRole;
  language: string;
}

export interface DescriptorTracks {
  audio: readonly DescriptorTrack[];
  text: readonly DescriptorTrack[];
}

export interface DescriptorChapter {
  startSec: number;
  name: string;
}

/** Seconds of content. */
export interface PlaybackMarkers {
  introStart?: number;
  introEnd?: number;
  creditsStart?: number;
}

export interface NextEpisode {
  episodeId: string;
  number: number;
  name: string;
  countdownSec?: number;
}

/** What a start returns for a title. */
export interface PlaybackDescriptor {
  /** Empty when the response was built from the held release: there is no session at the service then. */
  sessionId: string;
  /** For an episode, its series. */
  titleId: string;
  episodeId?: string;
  /** For an episode, the name of its series. */
  title: string;
  seasonNumber?: number;
  episodeNumber?: number;
  durationSec?: number;
  chapters?: readonly DescriptorChapter[];
  markers?: PlaybackMarkers;
  resumeSec: number;
  streamUrl: string;
  heartbeatSec: number;
  ads: AdPlan;
  tracks?: DescriptorTracks;
  next?: NextEpisode;
  /** The stream is a live event. */
  live?: boolean;
}

/** What a start returns for a channel. */
export interface LiveDescriptor {
  sessionId: string;
  channelId: string;
  name: string;
  number: number;
  hlsUrl: string;
  /** "catch-up" plays a programme that is over. */
  mode: "live" | "catch-up";
  /** The channel is on air. */
  live: boolean;
  startOverAllowed: boolean;
  /** From the start of the programme to the live edge. */
  liveEdgeOffsetSec: number;
  heartbeatSec: number;
  ads: AdPlan;
  onNow?: { name: string; start: string; end: string };
  programme?: { name: string };
}
