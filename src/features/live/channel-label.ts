import type { OnNowChannel } from "vyx-common/models/live";
import { channelLogo } from "../../nav/app-cards";

/** Accessibility label of a channel. Its logo often has the channel's own name. */
export function channelLabel(channel: OnNowChannel, more: readonly string[]): string {
  const alt = channelLogo(channel)?.alt;
  return [channel.name, ...more, alt === channel.name ? "" : alt].filter(Boolean).join(", ");
}
