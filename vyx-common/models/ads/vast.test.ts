import { expect, it } from "vitest";
import { readVast } from "./vast";
import { parseXml } from "./xml";

const read = (inside: string, version = "3.0") =>
  readVast(parseXml(`<VAST version="${version}">${inside}</VAST>`));

const linear = (attrs: string, inside: string) =>
  `<Creatives><Creative><Linear ${attrs}>${inside}</Linear></Creative></Creatives>`;

const inlineAd = (attrs: string, inside: string) => {
  const [ad] = read(`<Ad id="a"><InLine>${linear(attrs, inside)}</InLine></Ad>`).ads;
  return ad?.kind === "inline" ? ad.linears[0] : undefined;
};

it("reads an ad with its films and whom to tell of it", () => {
  const { ads, errorUrls } = read(`
    <Error> http://root/error </Error>
    <Ad id="first" sequence="2"><InLine>
      <Impression><![CDATA[ http://a/seen ]]></Impression><Impression> </Impression><Error>http://a/error</Error>
      <Creatives>
        <Creative><Linear><Duration>00:00:09</Duration></Linear></Creative>
        <Creative sequence="1"><Linear>
          <Duration>00:01:30.5</Duration>
          <TrackingEvents>
            <Tracking event="start">http://a/start</Tracking>
            <Tracking event="pause">http://a/pause</Tracking>
            <Tracking event="start">http://a/start2</Tracking>
          </TrackingEvents>
          <MediaFiles>
            <MediaFile type=" Video/MP4 " width="640" height="0" minBitrate="800"> http://a/film.mp4 </MediaFile>
            <MediaFile type="application/javascript">http://a/program.js</MediaFile>
            <MediaFile type="video/mp4" apiFramework="vpaid">http://a/program</MediaFile>
          </MediaFiles>
        </Linear></Creative>
        <Creative sequence="3"><NonLinearAds/></Creative>
      </Creatives>
    </InLine></Ad>
    <Ad id="neither"/>`);
  expect(errorUrls).toEqual(["http://root/error"]);
  expect(ads).toHaveLength(1);
  const [ad] = ads;
  expect(ad).toMatchObject({ id: "first", kind: "inline", sequence: 2 });
  expect(ad?.tracking).toMatchObject({ impression: ["http://a/seen"], error: ["http://a/error"], start: [] });
  if (ad?.kind !== "inline") throw new Error("not inline");
  expect(ad.linears.map(({ durationSec }) => durationSec)).toEqual([90.5, 9]);
  expect(ad.linears[0]?.tracking.start).toEqual(["http://a/start", "http://a/start2"]);
  expect(ad.linears[0]?.mediaFiles.map(({ vpaid }) => vpaid)).toEqual([false, true, true]);
  expect(ad.linears[0]?.mediaFiles[0]).toEqual({
    url: "http://a/film.mp4",
    mimeType: "video/mp4",
    width: 640,
    height: null,
    bitrateKbps: 800,
    vpaid: false,
  });
});

it.each([
  ["25%", "00:00:20", 5],
  ["00:00:05.500", "00:00:20", 5.5],
  ["150%", "00:00:20", null],
  ["25%", "0:20", null],
  ["soon", "00:00:20", null],
])("skips from %s of %s at %s s", (offset, duration, expected) => {
  const read_ = inlineAd(`skipoffset="${offset}"`, `<Duration>${duration}</Duration>`);
  expect(read_?.skipOffsetSec).toBe(expected);
});

it("reads what a wrapper allows, and adds its listeners", () => {
  const wrapper = (attrs: string) =>
    read(
      `<Ad><Wrapper ${attrs}><VASTAdTagURI> http://next </VASTAdTagURI><Impression>http://w/seen</Impression>
      ${linear("", '<TrackingEvents><Tracking event="skip">http://w/skip</Tracking></TrackingEvents>')}</Wrapper></Ad>`,
    ).ads[0];
  expect(wrapper("")).toMatchObject({
    kind: "wrapper",
    tagUrl: "http://next",
    followAdditionalWrappers: true,
    allowMultipleAds: false,
    tracking: { impression: ["http://w/seen"], skip: ["http://w/skip"] },
  });
  const allowed = wrapper('followAdditionalWrappers=" FALSE " allowMultipleAds="1"');
  expect(allowed).toMatchObject({ followAdditionalWrappers: false, allowMultipleAds: true });
});

it("takes VAST 2 to 4 only", () => {
  for (const version of ["2", " 3.0 ", "4.1.2"]) expect(read("", version).ads).toEqual([]);
  for (const version of ["1.0", "5", "", "x2"]) expect(() => read("", version)).toThrow("VAST error 102");
  expect(() => readVast(parseXml("<VAST/>"))).toThrow("VAST error 102");
  expect(() => readVast(parseXml('<VMAP version="3"/>'))).toThrow("VAST error 101");
});
