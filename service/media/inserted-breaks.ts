import type { AdPlan, ServerAdBreak } from "vyx-common/models/playback";

/** The address of a stream into which the plan's breaks are inserted, as "last-dhow~600-60-3". */
export function withBreaks(streamUrl: string, { mode, breaks }: AdPlan): string {
  if (mode !== "ssai") return streamUrl;
  const inserted = breaks.map(
    ({ startSec, durationSec, adCount, slate }) => `~${startSec}-${durationSec}-${slate ? 0 : adCount}`,
  );
  return streamUrl.replace("/main.m3u8", `${inserted.join("")}/main.m3u8`);
}

export function breaksOfName(name: string): { id: string; breaks: ServerAdBreak[] } {
  const [id = "", ...inserted] = name.split("~");
  const breaks = inserted.map((text): ServerAdBreak => {
    const [startSec = 0, durationSec = 0, adCount = 0] = text.split("-").map(Number);
    return { id: text, startSec, durationSec, adCount, skippable: false, slate: adCount === 0 };
  });
  return { id, breaks };
}
