import "../../brand/pandovira";
import { expect, it } from "vitest";
import { translator } from "../../i18n";
import { titlePage } from "../../models/title/title.fixture";
import { trackMenu } from "../../tv/player-track-menu";
import type { RemoteAction } from "../../tv/remote-action";
import { titleTracks, tvTitleLayout } from "../../tv/title-layout";
import { titleFocusMove, titleSheetMove } from "./title-focus";

const t = translator("en");
const layout = tvTitleLayout(titlePage(), { inList: false, locale: "en", t });
const context = { seasonCount: 3, selectedSeason: 1, episodeCount: 4, currentEpisode: 9 };

it.each<[string, RemoteAction, string | undefined, string | undefined]>([
  ["play", "focusRight", "episodes", undefined],
  ["episodes", "focusLeft", "play", "myList"],
  ["myList", "focusDown", "seasonTab.1", "seasonTab.1"],
  ["trailer", "focusRight", undefined, undefined],
  ["seasonTab.0", "focusLeft", undefined, "seasonTab.1"],
  ["seasonTab.0", "focusDown", "episodeCard.3", "episodeCard.3"],
  ["seasonTab.2", "focusUp", "play", "play"],
  ["episodeCard.3", "focusRight", undefined, "episodeCard.2"],
  ["episodeCard.0", "focusUp", "seasonTab.1", "seasonTab.1"],
  ["episodeCard.0", "focusDown", undefined, undefined],
])("from %s, %s leads to %s, mirrored to %s", (key, action, next, mirrored) => {
  expect(titleFocusMove(layout, key, action, false, context)).toBe(next);
  expect(titleFocusMove(layout, key, action, true, context)).toBe(mirrored);
});

it("stays on the actions of a title without seasons", () => {
  expect(titleFocusMove(layout, "play", "focusDown")).toBeUndefined();
});

it.each<[string, RemoteAction, string | undefined]>([
  ["audioTrack.1", "focusDown", "captionTrack.1"],
  ["audioTrack.0", "focusUp", undefined],
  ["captionTrack.2", "focusUp", "audioTrack.1"],
  ["captionTrack.2", "focusDown", "tracksClose"],
  ["captionTrack.0", "focusRight", "captionTrack.1"],
  ["tracksClose", "focusUp", "captionTrack.0"],
  ["tracksClose", "focusLeft", undefined],
  ["play", "focusDown", undefined],
])("in the sheet, %s and %s lead to %s", (key, action, next) => {
  const tracks = titleTracks({ audioTracks: ["ar", "en"], subtitles: ["ar", "en"] }, t);
  expect(titleSheetMove(trackMenu(tracks, {}), key, action)).toBe(next);
});
