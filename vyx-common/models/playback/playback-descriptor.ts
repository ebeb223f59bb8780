import { flag, list, moment, number, oneOf, orElse, record, text, type ValueOf } from "../values";

export const DEFAULT_HEARTBEAT_SEC = 300;
const heartbeatSec = orElse(number, DEFAULT_HEARTBEAT_SEC);

/** An ad break that the service inserted into the stream; its times are the stream's. */
const serverAdBreak = record(
  { id: text, startSec: number, durationSec: number },
  {
    adCount: orElse(number, 1),
    skippable: orElse(flag, false),
    /** A waiting picture in place of ads. */
    slate: orElse(flag, false),
  },
);
export interface ServerAdBreak extends ValueOf<typeof serverAdBreak> {}

const adPlan = record(
  {},
  {
    /** "ssai" ads are part of the stream, "csai" ones are played by the device. */
    mode: orElse(oneOf(["none", "ssai", "csai"]), "none"),
    breaks: orElse(list(serverAdBreak), []),
    csai: record({ prerollEnabled: flag, maxMidrollAds: number }),
    personalised: flag,
  },
);
export interface AdPlan extends ValueOf<typeof adPlan> {}

export const NO_ADS: AdPlan = Object.freeze({ mode: "none", breaks: Object.freeze([]), personalised: false });
const ads = orElse(adPlan, NO_ADS);

const trackRole = oneOf(["main", "dub", "subtitle", "caption"]);
export type TrackRole = ValueOf<typeof trackRole>;

const descriptorTrack = record({ id: text, label: text, language: text }, { role: trackRole });
export interface DescriptorTrack extends ValueOf<typeof descriptorTrack> {}

const trackList = orElse(list(descriptorTrack), []);
const descriptorTracks = record({}, { audio: trackList, text: trackList });
export interface DescriptorTracks extends ValueOf<typeof descriptorTracks> {}

const descriptorChapter = record({ startSec: number }, { name: orElse(text, "") });
export interface DescriptorChapter extends ValueOf<typeof descriptorChapter> {}

/** Seconds of content. */
const playbackMarkers = record({}, { introStart: number, introEnd: number, creditsStart: number });
export interface PlaybackMarkers extends ValueOf<typeof playbackMarkers> {}

const nextEpisode = record({ episodeId: text, number, name: text }, { countdownSec: number });
export interface NextEpisode extends ValueOf<typeof nextEpisode> {}

/** What a start returns for a title. */
export const playbackDescriptorRule = record(
  {
    /** For an episode, its series. */
    titleId: text,
  },
  {
    /** Empty when the response was built from the held release: there is no session at the service then. */
    sessionId: orElse(text, ""),
    /** Nothing plays without it, but the session may have to be ended. */
    streamUrl: orElse(text, ""),
    episodeId: text,
    /** For an episode, the name of its series. */
    title: orElse(text, ""),
    seasonNumber: number,
    episodeNumber: number,
    durationSec: number,
    chapters: list(descriptorChapter),
    markers: playbackMarkers,
    resumeSec: orElse(number, 0),
    heartbeatSec,
    ads,
    tracks: descriptorTracks,
    next: nextEpisode,
    /** The stream is a live event. */
    live: flag,
  },
);
export interface PlaybackDescriptor extends ValueOf<typeof playbackDescriptorRule> {}

/** What the viewer's place is kept for: of a series, the episode. */
export const playedItem = ({
  episodeId,
  titleId,
}: Pick<PlaybackDescriptor, "episodeId" | "titleId">): { itemId: string; titleId?: string } =>
  episodeId ? { itemId: episodeId, titleId } : { itemId: titleId };

/** What a start returns for a channel. */
export const liveDescriptorRule = record(
  { channelId: text, hlsUrl: text },
  {
    sessionId: orElse(text, ""),
    name: orElse(text, ""),
    number,
    /** "catch-up" plays a programme that is over. */
    mode: oneOf(["live", "catch-up"]),
    /** The channel is on air. */
    live: orElse(flag, false),
    startOverAllowed: orElse(flag, false),
    /** From the start of the programme to the live edge. */
    liveEdgeOffsetSec: orElse(number, 0),
    heartbeatSec,
    ads,
    onNow: record({ name: text, start: moment, end: moment }),
    programme: record({ name: text }),
  },
);
export interface LiveDescriptor extends ValueOf<typeof liveDescriptorRule> {}
