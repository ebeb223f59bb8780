import { expect, it, vi } from "vitest";
import { type LiveDescriptor, NO_ADS } from "vyx-common/models/playback";
import { createChannelProgrammes } from "./channel-programmes";

const NEWS = { name: "News", start: "2026-03-10T18:00:00Z", end: "2026-03-10T18:30:00Z" };
const FILM = { name: "Film", start: NEWS.end, end: "2026-03-10T20:00:00Z", startOverAllowed: false };
const TALK = { name: "Talk", start: FILM.end, end: "2026-03-10T21:00:00Z", startOverAllowed: true };

/** Joined ten minutes into the news. */
const live: LiveDescriptor = {
  sessionId: "s1",
  channelId: "one",
  name: "One",
  number: 1,
  hlsUrl: "one.m3u8",
  mode: "live",
  live: true,
  startOverAllowed: true,
  liveEdgeOffsetSec: 600,
  heartbeatSec: 30,
  ads: NO_ADS,
  onNow: NEWS,
};

const settled = () => new Promise((resolve) => setTimeout(resolve));

it("follows what the viewer sees, and reads on once that is over", async () => {
  const read = vi.fn(async () => [FILM, TALK]);
  const programmes = createChannelProgrammes({ live, read, onChange() {} });
  const shown: unknown[] = [];
  for (const sec of [0, 1199, 1200, -600, 1200, 6600, 10_200]) {
    programmes.reached(sec);
    await settled();
    const { name, startSec, startOverAllowed } = programmes.current() ?? {};
    shown.push([sec, name, startSec, startOverAllowed]);
  }
  expect(shown).toEqual([
    [0, "News", -600, true],
    [1199, "News", -600, true],
    [1200, "Film", 1200, false],
    [-600, "News", -600, true],
    [1200, "Film", 1200, false],
    [6600, "Talk", 6600, true],
    [10_200, undefined, undefined, undefined],
  ]);
  expect(read).toHaveBeenCalledTimes(2);
});

it("lets a viewer start over what the service names only a while after they joined", () => {
  const { onNow: _, ...unnamed } = { ...live, startOverAllowed: false, liveEdgeOffsetSec: 0 };
  const programmes = createChannelProgrammes({ live: unnamed, read: async () => [], onChange() {} });
  programmes.reached(15);
  programmes.update(live, 20);
  expect(programmes.current()).toMatchObject({
    name: "News",
    startSec: -580,
    endSec: 1220,
    startOverAllowed: true,
  });
});

it("asks for nothing on a programme of the past, and seldom for what nobody knows", async () => {
  const read = vi.fn(() => Promise.reject(new Error("down")));
  const past = createChannelProgrammes({ live: { ...live, mode: "catch-up" }, read, onChange() {} });
  past.reached(9000);
  expect([past.current()?.name, read.mock.calls.length]).toEqual(["News", 0]);

  const unknown = createChannelProgrammes({ live, read, onChange() {} });
  for (let sec = 1200; sec < 1500; sec += 1) {
    unknown.reached(sec);
    await Promise.resolve();
  }
  await settled();
  expect([unknown.current(), read.mock.calls.length]).toEqual([undefined, 1]);
});
