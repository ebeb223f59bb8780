/** A track of a fragmented MP4: what opens it, and its samples one by one. */
export interface Track {
  init: Buffer;
  samples: Buffer[];
}

const uint32s = (...values: number[]): Buffer => {
  const bytes = Buffer.alloc(values.length * 4);
  for (const [index, value] of values.entries()) bytes.writeUInt32BE(value, index * 4);
  return bytes;
};

const box = (type: string, ...parts: Buffer[]): Buffer => {
  const size = parts.reduce((sum, part) => sum + part.length, 8);
  return Buffer.concat([uint32s(size), Buffer.from(type, "latin1"), ...parts]);
};

const RUN = { dataOffset: 0x1, sampleSizes: 0x200 };
const TRACK = { sampleDuration: 0x8, sampleFlags: 0x20, baseIsMoof: 0x20000 };
const PLAYS_BY_ITSELF = 0x2000000;
const LONG_TIME = 0x1000000;

/** Takes a file of one track and one fragment apart, in which samples differ in nothing but their size. */
export function readTrack(file: Buffer): Track {
  const fragment = file.indexOf("moof") - 4;
  const run = file.indexOf("trun", fragment) + 4;
  if (file.readUInt32BE(run) !== (RUN.dataOffset | RUN.sampleSizes)) throw new Error("Not a plain track");
  const count = file.readUInt32BE(run + 4);
  const samples: Buffer[] = [];
  let at = fragment + file.readUInt32BE(run + 8);
  for (let index = 0; index < count; index += 1) {
    const size = file.readUInt32BE(run + 12 + index * 4);
    samples.push(file.subarray(at, at + size));
    at += size;
  }
  return { init: file.subarray(0, fragment), samples };
}

export interface Fragment {
  /** In the track's own units. */
  startsAt: number;
  sampleDuration: number;
  samples: readonly Buffer[];
}

/** A media segment whose samples all play by themselves. */
export function writeFragment({ startsAt, sampleDuration, samples }: Fragment): Buffer {
  const time = Buffer.alloc(8);
  time.writeBigUInt64BE(BigInt(startsAt));
  const moof = (dataOffset: number) =>
    box(
      "moof",
      box("mfhd", uint32s(0, 1)),
      box(
        "traf",
        box(
          "tfhd",
          uint32s(
            TRACK.baseIsMoof | TRACK.sampleDuration | TRACK.sampleFlags,
            1,
            sampleDuration,
            PLAYS_BY_ITSELF,
          ),
        ),
        box("tfdt", uint32s(LONG_TIME), time),
        box(
          "trun",
          uint32s(RUN.dataOffset | RUN.sampleSizes, samples.length, dataOffset),
          uint32s(...samples.map(({ length }) => length)),
        ),
      ),
    );
  const headerLength = moof(0).length + 8;
  return Buffer.concat([moof(headerLength), box("mdat", ...samples)]);
}
