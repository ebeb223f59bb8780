import { expect, it } from "vitest";
import { createServiceClock } from "./service-clock";

const SERVICE_TIME = Date.parse("2026-03-10T18:00:00.400Z");

it.each([
  { clock: "right", wrongMs: 0, offMs: 0 },
  { clock: "half a second late", wrongMs: -500, offMs: 500 },
  { clock: "five minutes ahead", wrongMs: 300_000, offMs: 1000 },
  { clock: "an hour late", wrongMs: -3_600_000, offMs: 1000 },
])("tells the service's time on a device whose clock is $clock", ({ wrongMs, offMs }) => {
  let serviceTime = SERVICE_TIME;
  const clock = createServiceClock(() => serviceTime + wrongMs);
  const sentAt = serviceTime + wrongMs;
  serviceTime += 200;
  const date = new Date(serviceTime).toUTCString();
  serviceTime += 200;
  clock.responded(date, sentAt);
  clock.responded(null, sentAt);
  expect(Math.abs(clock.now() - serviceTime)).toBeLessThanOrEqual(offMs);
});
