/*
 * Generates the video, sound and ad files that the media server plays, from the release JSON that
 * must already lie in the content folder under .run. The streams share one film of still pictures
 * and one sound per language, and streams.json says which picture numbers belong to which stream.
 * A complete one-minute film and the ads follow as ordinary MP4 files. The encodes run one after
 * another, and a failure in one ends the process with exit code 1.
 */
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import type { ContentRelease } from "vyx-common/models/content";
import { AD_FILMS, type AdFilm, adPicture, adPictures } from "./media/ad-pictures";
import { artOf, drawCard, titlesOf } from "./media/cards";
import { BLOCKS_PER_SLICE, CLOCK_PICTURES, clockPicture, clockPictures, clockSlices } from "./media/clock";
import { AAC, drawnPictures, encode, H264, type Pictures, pings } from "./media/encode";
import { STREAMS, type Stream } from "./streams";
import { inTurn } from "./turn";

const GENERATED = join(dirname(dirname(fileURLToPath(import.meta.url))), ".run");
const MEDIA = join(GENERATED, "media");

const LANGUAGES = ["ar", "en"] as const;
const PING_HERTZ = { ar: 440, en: 660 };
/**
 * Six whole pings of four seconds each, so the sound ends where the next ping would begin.
 */
const SOUND_SEC = 24;
const AD_PICTURES_PER_SEC = 4;
const FILE_SEC = 60;

/** Streams that no title plays, for tests. */
const TROUBLED_STREAMS = {
  /** What follows gets no response. */
  stalls: { sec: 600, audio: 1, subtitles: 0, stallsAtSec: 24 },
  /** What follows isn't there. */
  "breaks-off": { sec: 600, audio: 1, subtitles: 0, breaksOffAtSec: 24 },
};

/** One fragment that holds all samples, for the media server to take apart. */
const IN_ONE_FRAGMENT = ["-movflags", "empty_moov+default_base_moof", "-frag_duration", "1000000000"];

/** Every second of every stream is a picture of its own, which the media server puts together from slices. */
const IN_SLICES = [
  ...["-g", "1", "-qp", "24", "-video_track_timescale", "1000"],
  ...["-x264-params", `slice-max-mbs=${BLOCKS_PER_SLICE}:no-deblock=1`],
  ...["-bsf:v", "filter_units=remove_types=6"],
];

/** Pictures that follow each other are numbered in turn 0 and 1, so each is needed with both numbers. */
async function* inPairs(pictures: Pictures) {
  // Picture n therefore fills frames 2n and 2n+1 of the film, whereas describe counts pictures,
  // not frames.
  for await (const picture of pictures) yield* [picture, picture];
}

/**
 * Both the film and its description go through this list, so its order fixes the picture numbers.
 * A troubled stream with the name of a normal one would replace it.
 */
const streams: readonly [string, Stream][] = Object.entries({ ...STREAMS, ...TROUBLED_STREAMS });
const ads = Object.entries(AD_FILMS);

/** The clock's, then each stream's, then each ad's. */
async function* allPictures(release: ContentRelease) {
  yield* clockPictures();
  // drawCard returns a promise, which an async generator awaits before it hands the value on, so
  // the encoder gets a finished picture.
  for (const [index, [id]] of streams.entries()) yield drawCard(id, index, artOf(release, id, MEDIA));
  for (const [, film] of ads) yield adPicture(film);
}

/** What the media server has to know of the streams. */
function describe(release: ContentRelease) {
  // Numbers follow the order in allPictures: the first stream is picture 60, the second 61, and
  // the ads come after the last stream. Where several titles play a stream, the first one decides
  // its languages. Without a title, a stream with one sound gets "ar".
  const described = streams.map(([id, stream], index) => {
    const [title] = titlesOf(release, id);
    const audio = (title?.audio ?? LANGUAGES).slice(0, stream.audio);
    const subtitles = (title?.subs ?? LANGUAGES).slice(0, stream.subtitles);
    return [id, { ...stream, audio, subtitles, picture: CLOCK_PICTURES + index }];
  });
  return {
    clock: clockSlices(),
    streams: Object.fromEntries(described),
    ads: ads.map((_, index) => CLOCK_PICTURES + streams.length + index),
  };
}

async function generateStreams(release: ContentRelease) {
  const folder = join(MEDIA, "streams");
  const file = join(folder, "pictures.mp4");
  const pictures = inPairs(allPictures(release));
  // ffmpeg applies options to the file named after them, so the input's come first and the output
  // path last.
  await encode([...drawnPictures(1), ...H264, ...IN_SLICES, ...IN_ONE_FRAGMENT, file], pictures);
  for (const language of LANGUAGES) {
    const sound = join(folder, `sound-${language}.mp4`);
    await encode([...pings(PING_HERTZ[language], SOUND_SEC), ...AAC, ...IN_ONE_FRAGMENT, sound]);
  }
  // Written last, so a failed encode leaves no new description behind.
  writeFileSync(join(folder, "streams.json"), JSON.stringify(describe(release)));
}

const intoFile = (film: Pick<AdFilm, "sec" | "pingHertz">, perSecond: number, file: string) => [
  ...drawnPictures(perSecond),
  ...pings(film.pingHertz, film.sec),
  ...[...H264, ...AAC, "-movflags", "faststart", join(MEDIA, file)],
];

async function generate() {
  const release = JSON.parse(readFileSync(join(GENERATED, "content", "release.json"), "utf8"));
  // ffmpeg doesn't create missing folders for its output.
  for (const folder of ["streams", "ads"]) mkdirSync(join(MEDIA, folder), { recursive: true });
  await generateStreams(release);

  const film = { sec: FILE_SEC, pingHertz: PING_HERTZ.en };
  // Seconds run from 0 to 59. A length above 60 would show 00:00:60, since the clock picture
  // doesn't carry over into minutes.
  const pictures = Array.from({ length: FILE_SEC }, (_, second) => clockPicture(0, 0, second));
  await encode(intoFile(film, 1, "streams/one-file.mp4"), pictures);

  for (const [id, ad] of ads) {
    // Both calls need the same rate, or picture and sound would differ in length. At 4 a second,
    // an ad of 12 seconds takes 48 pictures.
    await encode(intoFile(ad, AD_PICTURES_PER_SEC, `ads/${id}.mp4`), adPictures(ad, AD_PICTURES_PER_SEC));
  }
  const lengths = ads.map(([id, { sec }]) => ({ id, sec }));
  writeFileSync(join(MEDIA, "ads", "ads.json"), JSON.stringify(lengths));
}

inTurn(join(GENERATED, "media", "building"), generate).catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
