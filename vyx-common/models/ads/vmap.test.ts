import { expect, it } from "vitest";
import { readVmap } from "./vmap";
import { parseXml } from "./xml";

const read = (...breaks: string[]) => readVmap(parseXml(`<vmap:VMAP>${breaks.join("")}</vmap:VMAP>`));

const adBreak = (attrs: string, source = "<AdTagURI>http://tag</AdTagURI>", sourceAttrs = "") =>
  `<vmap:AdBreak ${attrs}><vmap:AdSource ${sourceAttrs}>${source}</vmap:AdSource></vmap:AdBreak>`;

it("reads where breaks lie", () => {
  const times = ["start", "0%", "00:00:00.000", "00:15:00", " 50% ", "100%", "end", "#2", "Start", "150%"];
  const breaks = read(...times.map((time) => adBreak(`timeOffset="${time}"`)));
  expect(breaks.map(({ id, offset, sources }) => [id, offset, sources.length])).toEqual([
    ["break-1", { kind: "start" }, 3],
    ["break-4", { kind: "time", sec: 900 }, 1],
    ["break-5", { kind: "percent", percent: 50 }, 1],
    ["break-6", { kind: "end" }, 2],
  ]);
});

it("gives each break an id of its own", () => {
  const named = (time: string) => adBreak(`timeOffset="${time}" breakId=" mid "`);
  const breaks = read(named("00:01:00"), adBreak('timeOffset="end"'), named("00:02:00"));
  expect(breaks.map(({ id }) => id)).toEqual(["mid", "break-2", "mid-3"]);
});

it("leaves out what can't be played", () => {
  const at = (sec: number, attrs = "") => `timeOffset="00:00:0${sec}" ${attrs}`;
  const breaks = read(
    adBreak(at(1, 'breakType="nonlinear,display"')),
    adBreak(at(2, 'breakType="display, Linear"')),
    adBreak(at(3), '<AdTagURI templateType="vast1">http://tag</AdTagURI>'),
    adBreak(at(4), '<AdTagURI templateType="VAST3">http://tag</AdTagURI>', 'followRedirects="false"'),
    adBreak(at(5), "<AdTagURI>//tag</AdTagURI>"),
    adBreak(at(6), '<VASTAdData><VAST version="3.0"/></VASTAdData>', 'allowMultipleAds="false"'),
    `<AdBreak ${at(7)}/>`,
  );
  expect(breaks.map(({ id }) => id)).toEqual(["break-2", "break-4", "break-6"]);
  expect(breaks.map(({ sources }) => [sources[0]?.data.kind, sources[0]?.followRedirects])).toEqual([
    ["tag", true],
    ["tag", false],
    ["vast", true],
  ]);
  expect(breaks[2]?.sources[0]?.allowMultipleAds).toBe(false);
  expect(() => readVmap(parseXml("<VAST/>"))).toThrow("VAST error 101");
});
