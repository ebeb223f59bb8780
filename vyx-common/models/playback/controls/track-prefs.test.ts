import { describe, expect, it } from "vitest";
import { createMemoryStorage } from "../../memory-ports";
import { createTrackPrefs } from "./track-prefs";

describe("remembered tracks", () => {
  it("join quick choices in one record for each profile", async () => {
    const storage = createMemoryStorage();
    const { load, save } = createTrackPrefs(storage);
    await Promise.all([save("p1", { audio: "a" }), save("p1", { text: null }), save(null, { audio: "b" })]);
    expect(await storage.get("player.tracks.p1")).toBe('{"audio":"a","text":null}');
    await save("p1", { audio: undefined });
    expect(await load("p1")).toEqual({ text: null });
    expect([await load("p2"), await load(undefined)]).toEqual([undefined, undefined]);
  });

  it("start afresh from a record that can't be read", async () => {
    const { load } = createTrackPrefs(
      createMemoryStorage({ "player.tracks.p1": "{", "player.tracks.p2": '{"audio":1,"text":2}' }),
    );
    expect([await load("p1"), await load("p2")]).toEqual([undefined, {}]);
  });
});
