import { channelFace, channelFor } from "./cards";
import type { LiveChannel, LiveNow } from "./live-records";
import { programmeView, slotVisible } from "./programme-view";
import { present, type ReadContext } from "./read-context";
import type { ReleaseChannel } from "./release";
import { slotsOf } from "./timed-slots";

function liveChannel(context: ReadContext, id: string, channel: ReleaseChannel): LiveChannel | undefined {
  if (!channelFor(context, id, channel)) return undefined;
  const { now } = context;
  const slots = slotsOf(context, id).filter((slot) => slot.end > now && slotVisible(context, slot));
  const current = slots.find(({ start }) => start <= now);
  const following = current && slots.find(({ start }) => start > now && start >= current.end);
  const onNow = current && programmeView(context, id, current);
  const next = following && programmeView(context, id, following);
  return { ...channelFace(context, id, channel), live: onNow?.live ?? false, ...present({ onNow, next }) };
}

export const liveView = (context: ReadContext): LiveNow => ({
  now: new Date(context.now).toISOString(),
  matches: [],
  channels: Object.entries(context.release.channels).flatMap(
    ([id, channel]) => liveChannel(context, id, channel) ?? [],
  ),
});
