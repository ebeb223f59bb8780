import { channelFace, channelFor } from "./cards";
import type { LiveChannel, LiveNow } from "./content-reads";
import { programmeView, slotVisible } from "./programme-view";
import { entryOf, present, type ReadContext } from "./read-context";
import type { ReleaseChannel } from "./release";

function liveChannel(context: ReadContext, id: string, channel: ReleaseChannel): LiveChannel | undefined {
  if (!channelFor(context, id, channel)) return undefined;
  const programmes = (entryOf(context.release.guide.channels, id) ?? [])
    .filter((slot) => Date.parse(slot.end) > context.now && slotVisible(context, slot))
    .map((slot) => programmeView(context, id, slot));
  const onNow = programmes.find(({ state }) => state === "now");
  const next =
    onNow &&
    programmes.find(({ state, start }) => state === "later" && Date.parse(start) >= Date.parse(onNow.end));
  return { ...channelFace(context, id, channel), live: onNow?.live ?? false, ...present({ onNow, next }) };
}

export const liveView = (context: ReadContext): LiveNow => ({
  now: new Date(context.now).toISOString(),
  matches: [],
  channels: Object.entries(context.release.channels).flatMap(
    ([id, channel]) => liveChannel(context, id, channel) ?? [],
  ),
});
