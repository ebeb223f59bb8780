import { expect, it } from "vitest";
import { createServiceClock } from "./service-clock";

const SERVICE_TIME = Date.parse("2026-03-10T18:00:00.400Z");
const HOUR_MS = 3_600_000;

/** A device whose clock is late by so much. */
function setUp(lateMs: number) {
  const device = { lateMs, sleptMs: 0 };
  let time = SERVICE_TIME;
  const clock = createServiceClock({
    now: () => time - device.lateMs,
    elapsedMs: () => time - SERVICE_TIME - device.sleptMs,
  });
  return {
    device,
    offMs: () => Math.abs(clock.now() - time),
    pass(ms: number) {
      time += ms;
    },
    /** `meanwhile`: what happens while the response is on its way. */
    request(meanwhile = () => {}) {
      const sentAt = time - SERVICE_TIME - device.sleptMs;
      time += 200;
      const date = new Date(time).toUTCString();
      meanwhile();
      time += 200;
      clock.responded(date, sentAt);
      clock.responded(null, sentAt);
    },
  };
}

it.each([
  { clock: "right", lateMs: 0, offMs: 0 },
  { clock: "half a second late", lateMs: 500, offMs: 500 },
  { clock: "five minutes ahead", lateMs: -300_000, offMs: 1000 },
  { clock: "an hour late", lateMs: HOUR_MS, offMs: 1000 },
])("tells the service's time on a device whose clock is $clock", ({ lateMs, offMs: mostMs }) => {
  const { request, offMs } = setUp(lateMs);
  request();
  expect(offMs()).toBeLessThanOrEqual(mostMs);
});

it.each([HOUR_MS, -HOUR_MS])("tells it from when a clock that was %i ms late is set right", (lateMs) => {
  const { device, request, pass, offMs } = setUp(lateMs);
  request();
  device.lateMs = 0;
  pass(5000);
  expect(offMs()).toBeLessThanOrEqual(1000);
  device.lateMs = lateMs;
  request();
  request(() => {
    device.lateMs = 0;
  });
  expect(offMs()).toBeLessThanOrEqual(1000);
});

it("tells it when a device whose clock is wrong has slept", () => {
  const { device, request, pass, offMs } = setUp(HOUR_MS);
  request();
  pass(3 * HOUR_MS);
  device.sleptMs = 3 * HOUR_MS;
  expect(offMs()).toBeLessThanOrEqual(1000);
});
