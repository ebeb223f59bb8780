import { type Answer, notFound } from "../http/answer";
import { typeOf } from "../http/files";
import type { Call, Routes } from "../http/router";
import { breaksOfName } from "./inserted-breaks";
import { mainPlaylist, trackPlaylist } from "./playlists";
import { recordingOfName } from "./recordings";
import { SEGMENT_SEC, type TrackSource, trackSource } from "./segments";
import { openStreams, type Stream, type StreamLibrary } from "./streams";

const media = (raw: string | Buffer | undefined, name: string): Answer =>
  raw === undefined ? notFound() : { status: 200, headers: { "content-type": typeOf(name) }, raw };

const NEVER = new Promise<Answer>(() => {});

/** Streams, whose segments are put together on request. */
export function streamRoutes(mediaDir: string, now: () => number): Routes {
  let library: StreamLibrary | null = null;

  function streamNamed(name: string): Stream | undefined {
    const { id: recorded, breaks } = breaksOfName(name);
    const { id, recording } = recordingOfName(recorded);
    const stream = library?.streams[id];
    if (stream?.sec === undefined) return stream && { ...stream, recording };
    const sec = breaks.reduce((sum, { durationSec }) => sum + durationSec, stream.sec);
    return { ...stream, sec, breaks };
  }

  const withStream =
    (answer: (stream: Stream, call: Call, library: StreamLibrary) => Answer | Promise<Answer>) =>
    (call: Call) => {
      library ??= openStreams(mediaDir);
      const stream = streamNamed(call.params.stream ?? "");
      return library && stream ? answer(stream, call, library) : notFound();
    };

  const withTrack = (answer: (track: TrackSource, stream: Stream, call: Call) => Answer | Promise<Answer>) =>
    withStream((stream, call, opened) => {
      const track = trackSource(opened, stream, call.params.track ?? "");
      return track ? answer(track, stream, call) : notFound();
    });

  return {
    "GET /media/:stream/main.m3u8": withStream((stream) => media(mainPlaylist(stream), "main.m3u8")),

    "GET /media/:stream/:track/index.m3u8": withTrack(({ extension }, stream) =>
      media(trackPlaylist(stream, extension, now()), "index.m3u8"),
    ),

    "GET /media/:stream/:track/init.mp4": withTrack(({ init }) => media(init, "init.mp4")),

    "GET /media/:stream/:track/segments/:name": withTrack((track, stream, { params: { name = "" } }) => {
      const startSec = Number.parseInt(name, 10) * SEGMENT_SEC;
      const { sec = Number.POSITIVE_INFINITY, stallsAtSec = sec, breaksOffAtSec = sec } = stream;
      if (!(startSec < breaksOffAtSec)) return notFound();
      return startSec < stallsAtSec ? media(track.segment(startSec), name) : NEVER;
    }),
  };
}
