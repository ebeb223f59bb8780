/*
 * Checks how one moment turns a channel's programmes into what is on and what follows, and which
 * channel is then put forward.
 */
import { expect, test } from "vitest";
import { guideChannel, msAt, programme } from "./guide.fixture";
import { featuredChannel, onNowChannels } from "./on-now-channels";

test("what is on and what follows are found in any order, past overlaps", () => {
  const programmes = [
    programme("13:00", "14:00"),
    programme("12:00", "13:00"),
    programme("10:30", "11:30"),
    programme("10:00", "12:00", { live: true }),
  ];
  const [channel] = onNowChannels([guideChannel("a", programmes)], msAt("10:15"));
  // At 10:15 the programme of 10:30 is passed over, since it starts before the one on now ends at
  // 12:00.
  expect(channel).toMatchObject({
    live: true,
    onNow: { id: "10:00-12:00", state: "now" },
    next: { id: "12:00-13:00", state: "later" },
  });
  expect(channel).not.toHaveProperty("programmes");
  // With nothing on at 09:00 the channel still gets an entry, but isn't live.
  expect(onNowChannels([guideChannel("b", programmes)], msAt("09:00"))).toMatchObject([{ live: false }]);
});

test("a live broadcast is featured before any other programme", () => {
  // Sport is listed after films, so being live and not its place decides.
  const channels = onNowChannels(
    [
      guideChannel("closed", []),
      guideChannel("films", [programme("10:00", "12:00")]),
      guideChannel("sport", [programme("10:00", "12:00", { live: true })]),
    ],
    msAt("11:00"),
  );
  expect(featuredChannel(channels)?.id).toBe("sport");
  expect(featuredChannel(channels.slice(0, 2))?.id).toBe("films");
  expect(featuredChannel(channels.slice(0, 1))).toBeUndefined();
});
