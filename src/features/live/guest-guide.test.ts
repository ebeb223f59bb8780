import { expect, it } from "vitest";
import "vyx-common/brand/pandovira";
import type { Viewer } from "vyx-common/models/content";
import { both, emptyRelease } from "../../../vyx-common/models/content/release.fixture";
import { at, guideChannel, programme } from "../../../vyx-common/models/live/guide.fixture";
import { guestGuide } from "./guest-guide";

const VIEWER: Viewer = { audience: "signed-out", deviceClass: "tv", platform: "androidtv", lang: "en" };

it("offers guests a restart only of channels that the service starts for them", () => {
  const channel = { num: 1, name: both("News"), kids: false, art: {}, restricted: false };
  const stream = { hls: "news.m3u8" };
  const channels = {
    held: { ...channel, stream },
    restricted: { ...channel, stream, restricted: true },
    streamless: channel,
  };
  const guide = {
    timeZone: "UTC",
    now: at("10:00"),
    from: at("00:00"),
    to: at("23:00"),
    days: [],
    channels: [...Object.keys(channels), "new"].map((id) => guideChannel(id, [programme("09:00", "11:00")])),
  };
  const offered = guestGuide(guide, emptyRelease({ channels }), VIEWER).channels.filter(
    ({ programmes }) => programmes[0]?.startOverAllowed,
  );
  expect(offered.map(({ id }) => id)).toEqual(["restricted", "streamless", "new"]);
});
