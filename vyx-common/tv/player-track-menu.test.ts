import { expect, it } from "vitest";
import type { DescriptorTrack } from "../models/playback";
import { trackMove, transportMove, validFocus } from "./player-focus";
import {
  captionsOn,
  engineSelection,
  hasMenu,
  menuChips,
  menuEntry,
  pickChip,
  savedPart,
  startSelection,
  trackMenu,
} from "./player-track-menu";

const audio = (id: string, language: string, label: string, role: "main" | "dub" = "main") =>
  ({ id, language, label, role }) satisfies DescriptorTrack;
const text = (id: string, language: string, role: "subtitle" | "caption" = "subtitle") =>
  ({ id, language, label: language, role }) satisfies DescriptorTrack;

const TRACKS = {
  audio: [audio("a1", "ar", "العربية"), audio("a2", "en", "English", "dub"), audio("a3", "en", "English AD")],
  text: [text("t1", "ar"), text("t2", "en", "caption")],
};

it("offers what there is a choice of", () => {
  const menu = trackMenu(TRACKS, { audio: "a2", text: null });
  expect(menuChips(menu).map(({ key, roleKey, selected }) => [key, roleKey, selected])).toEqual([
    ["audioTrack.0", "player.roleMain", false],
    ["audioTrack.1", "player.roleDub", true],
    ["audioTrack.2", undefined, false],
    ["captionTrack.0", "player.roleSubtitle", false],
    ["captionTrack.1", "player.roleCaption", false],
    ["captionTrack.2", undefined, true],
  ]);
  expect(hasMenu(trackMenu({ audio: TRACKS.audio.slice(0, 1), text: [] }, {}))).toBe(false);
  expect(hasMenu(trackMenu(undefined, {}))).toBe(false);
});

it("changes the choice only by another track", () => {
  const choice = startSelection(TRACKS, { text: "t2" });
  expect([choice, captionsOn(choice)]).toEqual([{ audio: "a1", text: "t2" }, true]);
  const { audio: sounds, text: subtitles } = trackMenu(TRACKS, choice);
  const [first, second] = sounds;
  const off = subtitles.at(-1);
  if (!first || !second || !off) throw new Error("The menu lacks chips.");
  expect(pickChip(choice, first)).toBe(choice);
  expect(pickChip(choice, second)).toEqual({ audio: "a2", text: "t2" });
  expect([pickChip(choice, off), savedPart(off), savedPart(second)]).toEqual([
    { audio: "a1", text: null },
    { text: null },
    { audio: "a2" },
  ]);
});

it("finds the engine's tracks by label, then by what an audio track is", () => {
  const engine = {
    audio: [
      { language: "en-GB", label: "English (described)" },
      { language: "en", label: " english " },
      { language: "ar", label: "Arabic" },
    ],
    text: [{ language: "en", label: "English CC" }],
  };
  const find = (choice: { audio?: string; text?: string | null }) => engineSelection(TRACKS, choice, engine);
  expect(find({ audio: "a2", text: "t2" })).toEqual({ audio: engine.audio[1], text: engine.text[0] });
  expect(find({ audio: "a3", text: null })).toEqual({ audio: engine.audio[0], text: null });
  expect(find({ audio: "gone", text: "t1" })).toEqual({ audio: undefined, text: undefined });
});

it("leads focus among buttons and chips", () => {
  const menu = trackMenu(TRACKS, { audio: "a2", text: null });
  const order = ["seekBack", "playPause", "seekForward"] as const;
  expect(menuEntry(menu)?.key).toBe("audioTrack.1");
  expect(transportMove("playPause", "focusRight", order)).toBe("seekForward");
  expect(transportMove("seekForward", "focusRight", order)).toBeUndefined();
  const moves = [
    ["playPause", "focusDown", false, "audioTrack.1"],
    ["audioTrack.2", "focusRight", false, "captionTrack.0"],
    ["audioTrack.2", "focusRight", true, "audioTrack.1"],
    ["captionTrack.2", "focusRight", false, undefined],
    ["captionTrack.1", "focusUp", false, "playPause"],
    ["captionTrack.7", "focusLeft", false, "playPause"],
  ] as const;
  for (const [from, key, rtl, to] of moves) expect(trackMove(from, key, menu, rtl, order)).toBe(to);
  expect(
    ["audioTrack.2", "audioTrack.3", "nextEpisode", "seekBack"].map((key) => validFocus(menu, key, order)),
  ).toEqual(["audioTrack.2", "playPause", "playPause", "seekBack"]);
});
