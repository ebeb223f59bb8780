/*
 * Runs the app's local-first store against a mocked service and checks how marks move between
 * owners, when they are sent, and what components see. Most tests go through the single store that
 * `localFirst` creates on first use, along with the noted reading profile. Both are module state,
 * so they are reset after each test, and storage is cleared before each one.
 */
import { act } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { TitleItem } from "vyx-common/models/content";
import { createMemoryLifecycle } from "vyx-common/models/memory-ports";
import { onProgressSaved } from "vyx-common/models/playback";
import { render } from "../../../toolkit-web/testing";
import { emptyRelease, film } from "../../../vyx-common/models/content/release.fixture";
import { noteReadPolicy, noteReadProfile, resetReads } from "../content/reads";
import {
  localFirst,
  localFirstTransition,
  noteLocalOwner,
  resetLocalFirst,
  startLocalFirst,
  titleCardOf,
  useLocalModel,
  useMyList,
} from "./local-first";

/**
 * Hoisted because `vi.mock` factories run before the module's own constants are set, and the
 * client's factory needs this object at once.
 */
const api = vi.hoisted(() => ({ postSync: vi.fn(), getSyncResults: vi.fn(), getSyncState: vi.fn() }));
vi.mock("../../api/client", () => ({ apiClient: api, serviceNow: Date.now }));
vi.mock("../online-reporting/online-reporting", () => ({
  availability: { featureState: () => ({ state: "available" }), onRecovered: () => () => {} },
}));
// `release` is declared further down. That works because it is read only when `active` is called,
// by which time the module has been evaluated.
vi.mock("../content/content-runtime", () => ({
  contentRuntime: () => ({ store: { active: () => release } }),
}));

/**
 * Only the cartoon is marked as suitable for kids, so a kids profile's rules let it through and
 * hold back the thriller.
 */
const release = emptyRelease({
  titles: { cartoon: film("Cartoon", { kids: true, mat: 1 }), thriller: film("") },
});
const page = { id: "cartoon", name: "Cartoon", tagline: "", year: 2020, genres: [], audio: ["en"] };

beforeEach(() => {
  localStorage.clear();
  api.getSyncState.mockReset().mockResolvedValue({ items: [] });
  api.postSync.mockReset().mockResolvedValue({ accepted: [] });
});
afterEach(() => {
  resetLocalFirst();
  resetReads();
});

it("passes to another owner only when the viewer changes", async () => {
  const setOwner = vi.spyOn(localFirst(), "setOwner");
  // The first null counts as a change, since no owner has been noted yet and undefined differs
  // from null. The repeats are dropped, which leaves three calls out of five.
  for (const owner of [null, null, "p1", "p1", null]) noteLocalOwner(owner);
  expect(setOwner.mock.calls).toEqual([[null], ["p1"], [null]]);
});

it("synchronises at each change of screens and each return to the foreground", async () => {
  // No store exists yet, so this does nothing. A change of screens must not fail or create one.
  localFirstTransition();
  const lifecycle = createMemoryLifecycle();
  startLocalFirst(lifecycle);
  noteLocalOwner("p1");
  await localFirst().settled();
  localFirst().setMark("myList", "cartoon", true);
  // Setting a mark only queues it. The change of screens below is what sends it.
  expect(api.postSync).not.toHaveBeenCalled();
  const rereadRows = vi.fn();
  const stopListening = onProgressSaved(rereadRows);
  localFirstTransition();
  // Rows are read again after the service has taken the changes, not when sending begins, hence
  // the check on both sides of `settled`.
  expect(rereadRows).not.toHaveBeenCalled();
  await localFirst().settled();
  expect(api.postSync.mock.calls).toMatchObject([[{ items: [{ itemId: "cartoon" }] }, "p1"]]);
  expect(rereadRows).toHaveBeenCalledOnce();
  stopListening();

  // The one read so far belongs to the owner being set. Going to the background adds none, and the
  // return to active adds the second.
  expect(api.getSyncState).toHaveBeenCalledOnce();
  lifecycle.emit("background");
  lifecycle.emit("active");
  await vi.waitFor(() => expect(api.getSyncState).toHaveBeenCalledTimes(2));
});

let list: ReturnType<typeof useMyList>;
let count: number;

function Screen({ card }: { card: TitleItem }) {
  list = useMyList("cartoon", card);
  count = useLocalModel().items("myList").length;
  return null;
}

it("draws again what shows a mark, and keeps the card with it", async () => {
  const card = titleCardOf({ ...page, versions: { myList: 1 } } as unknown as TitleItem);
  // The page's audio and versions are left out, as is the empty tagline. Fields such as `rating`
  // are undefined on the card, which `toEqual` treats as absent.
  expect(card).toEqual({ kind: "title", id: "cartoon", name: "Cartoon", year: 2020, genres: [] });
  const { unmount } = await render(<Screen card={card} />);
  expect([list.on, count]).toEqual([false, 0]);
  await act(async () => void list.toggle());
  expect([list.on, count, localFirst().entry("myList", "cartoon")?.card]).toEqual([true, 1, card]);
  await unmount();
});

it("lets a kids profile take over what its rules show, once they are known", async () => {
  noteLocalOwner(null);
  localFirst().setMark("myList", "cartoon", true);
  localFirst().setMark("myList", "thriller", true);
  noteReadProfile({ id: "kid", kind: "kids" });
  noteLocalOwner("kid");
  await localFirst().settled();
  // The profile's blocked titles aren't known yet, so there is no title rule and the guest's marks
  // stay where they are.
  expect(localFirst().items("myList")).toEqual([]);
  noteReadPolicy("kid", { ageBand: "5-8", maxMaturityRank: 1, blockedTitleIds: [] });
  localFirstTransition();
  // With the rules known, the change of screens tries again and takes over the cartoon alone.
  expect(localFirst().items("myList")).toEqual(["cartoon"]);
  noteReadProfile({ id: "adult", kind: "adult" });
  noteLocalOwner("adult");
  await localFirst().settled();
  // The thriller was still the guest's, so the adult profile takes it over. The cartoon has
  // already passed to the kids profile and doesn't appear twice.
  expect(localFirst().items("myList")).toEqual(["thriller"]);
});
