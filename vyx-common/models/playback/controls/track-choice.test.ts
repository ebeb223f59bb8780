import { describe, expect, it } from "vitest";
import type { DescriptorTrack } from "../playback-descriptor";
import { engineTrack, initialTracks } from "./track-choice";

const track = (id: string, language: string, role: DescriptorTrack["role"], label = id): DescriptorTrack => ({
  id,
  language,
  role,
  label,
});

describe("the first tracks", () => {
  const tracks = {
    audio: [track("dub", "en", "dub"), track("main", "ar", "main")],
    text: [track("sub", "en", "subtitle")],
  };

  it("are the main ones without subtitles, unless the viewer chose others that there are", () => {
    expect(initialTracks(tracks)).toEqual({ audio: "main", text: null });
    expect(initialTracks(tracks, { audio: "dub", text: "sub" })).toEqual({ audio: "dub", text: "sub" });
    expect(initialTracks(tracks, { audio: "gone", text: "gone" })).toEqual({ audio: "main", text: null });
    expect(initialTracks()).toEqual({ text: null });
  });
});

it("finds the engine's track by language, then by what it is for", () => {
  const plain = { language: "en", label: "English" };
  const captions = { language: "en-GB", label: "English SDH" };
  const found = (role: DescriptorTrack["role"], label = "") =>
    engineTrack(track("t", "EN", role, label), [captions, plain]);
  expect([found("caption"), found("subtitle")]).toEqual([captions, plain]);
  expect(engineTrack(track("t", "en", "subtitle"), [captions])).toBe(captions);
  expect(engineTrack(track("t", "fr", "subtitle"), [captions])).toBeUndefined();

  const described = { language: "en", label: "English, described" };
  const audio = (label: string) => engineTrack(track("t", "en", "dub", label), [plain, described]);
  expect([audio(" english, Described"), audio("English")]).toEqual([described, plain]);
});
