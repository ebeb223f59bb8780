import type { ContentRelease, Viewer } from "vyx-common/models/content";
import type { Guide, Programme } from "vyx-common/models/live";
import { heldStart } from "vyx-common/models/playback";

const withoutRestart = (programme: Programme): Programme => ({ ...programme, startOverAllowed: false });

/** The guide for guests, whose channels come out of the release where it has them, and can't begin earlier there. */
export function guestGuide(guide: Guide, release: ContentRelease | undefined, viewer: Viewer): Guide {
  const options = { viewer, now: Date.parse(guide.now) };
  const channels = guide.channels.map((channel) => {
    const isHeld = heldStart({ kind: "live", channelId: channel.id }, release, options) !== undefined;
    return isHeld ? { ...channel, programmes: channel.programmes.map(withoutRestart) } : channel;
  });
  return { ...guide, channels };
}
