import { type LiveDescriptor, startOverPosition } from "vyx-common/models/playback";

/** A programme in the guide. */
export interface GuideProgramme {
  name: string;
  start: string;
  end: string;
  startOverAllowed: boolean;
}

/** A programme on a channel's stream, in the stream's seconds. */
export interface ChannelProgramme {
  name: string;
  startSec: number;
  endSec: number;
  startOverAllowed: boolean;
  /** When it began, where that is known. */
  start?: string;
}

export interface ChannelProgrammesOptions {
  live: LiveDescriptor;
  /** What is on, and what follows. */
  read(): Promise<readonly GuideProgramme[]>;
  onChange(): void;
}

/** Positions may be reported from a little before a seek's target. */
const EARLY_SEC = 1;
/** While the guide lacks a programme, it is requested this often at most. */
const READ_AGAIN_SEC = 300;

const secondsBetween = (start: string, end: string) => (Date.parse(end) - Date.parse(start)) / 1000;

/** The programme that was on when the channel was opened. The stream of a past one holds no other. */
function joinedProgramme(live: LiveDescriptor, edgeSec = 0): ChannelProgramme {
  const { programme, onNow, mode, liveEdgeOffsetSec, startOverAllowed } = live;
  const startSec = edgeSec + startOverPosition(liveEdgeOffsetSec);
  const hasEnd = onNow !== undefined && mode !== "catch-up";
  return {
    name: programme?.name || onNow?.name || "",
    startSec,
    endSec: hasEnd ? startSec + secondsBetween(onNow.start, onNow.end) : Number.POSITIVE_INFINITY,
    startOverAllowed,
    ...(hasEnd && { start: onNow.start }),
  };
}

/** Knows which programme a channel's viewer sees, also after the one that they joined in. */
export function createChannelProgrammes({ live, read, onChange }: ChannelProgrammesOptions) {
  let joined = joinedProgramme(live);
  let following: readonly ChannelProgramme[] = [];
  let current: ChannelProgramme | undefined = joined;
  let streamSec = 0;
  let readFromSec = joined.endSec;

  function placed({ name, start, end, startOverAllowed }: GuideProgramme): ChannelProgramme {
    const startSec = joined.startSec + secondsBetween(joined.start ?? start, start);
    return { name, start, startSec, endSec: startSec + secondsBetween(start, end), startOverAllowed };
  }

  function onShow(): ChannelProgramme | undefined {
    const begun = [joined, ...following].findLast(({ startSec }) => startSec <= streamSec + EARLY_SEC);
    return begun && streamSec < begun.endSec ? begun : undefined;
  }

  function show(next: ChannelProgramme | undefined) {
    if (next === current) return;
    current = next;
    onChange();
  }

  async function readOn() {
    readFromSec = streamSec + READ_AGAIN_SEC;
    following = (await read().catch(() => [])).map(placed);
    show(onShow());
  }

  /** The viewer has got to this second of the stream. */
  function reached(sec: number) {
    streamSec = sec;
    const next = onShow();
    if (next) show(next);
    else if (sec >= readFromSec) void readOn();
  }

  return {
    /** Undefined while the guide doesn't tell. */
    current: () => current,
    reached,
    /** What is on, as the service says when the live edge is at this second of the stream. */
    update(told: LiveDescriptor, edgeSec: number) {
      joined = joinedProgramme(told, edgeSec);
      readFromSec = joined.endSec;
      reached(streamSec);
    },
    /** A past programme's stream may hold nothing else, and then ends long before the live edge. */
    loaded(durationSec: number) {
      if (live.mode !== "catch-up" || !(durationSec > 0)) return;
      joined = { ...joined, startSec: Math.max(joined.startSec, -durationSec) };
      current = joined;
    },
  };
}
