/*
 * Follows `useArtImage` through the sources of a picture: the packaged file, a held file, the
 * release's file and the plain URL. `show` mounts a component that records each image it is given,
 * and the tests read the latest one or report an error on it. The later tests start the content
 * runtime with a fake host, whose answers decide whether the release's picture can be fetched.
 * Artwork state is shared by the modules, so it is set up before each test and cleared after it.
 */
import "vyx-common/brand/pandovira";
import { act } from "react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import {
  createFakeTimers,
  createMemoryArtworkCache,
  createMemoryStorage,
} from "vyx-common/models/memory-ports";
import { render } from "../../../toolkit-web/testing";
import { createContentHost } from "../../../vyx-common/models/content/content-host.fixture";
import { artVariant, emptyRelease } from "../../../vyx-common/models/content/release.fixture";
import { reportConnectivity } from "../online-reporting/online-reporting";
import { type ArtImage, resetContentArt, useArtImage } from "./artwork-image";
import { promoteStoredArtwork, resetArtwork, setStoredArtwork } from "./artwork-sources";
import type { ContentBundle } from "./content-bundle";
import { contentTransition, resetContent, startContent } from "./content-runtime";

// No packaged bundle exists here, so the tests' own `bundle` is the one in play.
vi.mock("./content-bundle", () => ({ contentBundle: undefined }));

const URL = "https://a.test/media/assets/med_1/2x3-480.webp";
const DIGEST = "11".repeat(32);

const bundle = {
  manifest: { fixture: false },
  content: {},
  artwork: { "https://a.test/built-in": "packaged.webp" },
  release: { release: emptyRelease({ art: { med_1: { "2x3-480": artVariant(URL, DIGEST) } } }), artwork: {} },
} as unknown as ContentBundle;

function Picture({ url, drawn }: { url: string; drawn: ArtImage[] }) {
  const image = useArtImage(url);
  // Drawings are collected in order, so a test can look at the first one as well as the last, and
  // count them.
  if (image) drawn.push(image);
  return null;
}

async function show(url: string) {
  const drawn: ArtImage[] = [];
  await render(<Picture url={url} drawn={drawn} />);
  const last = () => drawn.at(-1);
  return {
    drawn,
    // Waiting is named before failure, so "drawn" means neither applies.
    state: () => [last()?.source.uri, last()?.skeleton ? "skeleton" : last()?.failed ? "failed" : "drawn"],
    // Wrapped in `act` so that the next source is rendered before the test goes on.
    fail: () => act(async () => last()?.onError()),
  };
}

beforeEach(() => resetArtwork(bundle));
afterEach(() => {
  resetContent();
  resetContentArt();
});

it("draws the built-in picture, else the held file, else the URL", async () => {
  // The built-in picture has a held file too, which shows that the packaged one goes first.
  setStoredArtwork({ "https://a.test/built-in": "file:///1", "https://a.test/held": "file:///2" });
  expect((await show("https://a.test/built-in")).state()).toEqual(["packaged.webp", "drawn"]);
  const held = await show("https://a.test/held");
  expect(held.state()).toEqual(["file:///2", "drawn"]);
  // The first error moves on from the file to the URL; the second finds no further source and
  // marks the picture as failed.
  await held.fail();
  expect(held.state()).toEqual(["https://a.test/held", "drawn"]);
  await held.fail();
  expect(held.state()).toEqual(["https://a.test/held", "failed"]);
});

it("leaves a picture on show as it is when a file for it arrives", async () => {
  const { state } = await show("https://a.test/new");
  // The file arrives while the URL is on show. Both the mounted picture and one mounted afterwards
  // keep the URL, so nothing is swapped before the viewer's eyes.
  promoteStoredArtwork({ "https://a.test/new": "file:///new" });
  expect((await show("https://a.test/new")).state()).toEqual(["https://a.test/new", "drawn"]);
  expect(state()).toEqual(["https://a.test/new", "drawn"]);
});

it.each([
  ["the next screen transition", () => void contentTransition()],
  [
    "the recovery of the service",
    () => {
      // Only the change from unreachable to reachable is a recovery, hence the two reports.
      reportConnectivity(false);
      reportConnectivity(true);
    },
  ],
])("tries a failed picture again at %s", async (_, happens) => {
  const { state, fail } = await show("https://a.test/flaky");
  await fail();
  expect(state()).toEqual(["https://a.test/flaky", "failed"]);
  await act(async () => happens());
  expect(state()).toEqual(["https://a.test/flaky", "drawn"]);
});

async function startWith(answers: () => { status?: number; body?: unknown }) {
  const host = createContentHost();
  host.answers = answers;
  const clock = createFakeTimers();
  const platform = {
    storage: createMemoryStorage(),
    clock,
    cache: createMemoryArtworkCache(),
    fetch: host.fetch,
  };
  // Gives the release's digest for any bytes, so a body of one byte passes as the expected
  // picture.
  const sha256 = async () => DIGEST;
  await startContent({ ...platform, sha256, bundle, report() {}, watchConnectivity() {}, startedAt: 0 });
  return host;
}

it("waits for a picture of the release, and draws it from its file", async () => {
  await startWith(() => ({ body: new Uint8Array([1]) }));
  const { drawn, state } = await show(URL);
  // The very first drawing is already a placeholder, so the picture does not start as drawn or
  // failed.
  expect(drawn[0]).toMatchObject({ skeleton: true, failed: false, source: { uri: URL } });
  await vi.waitFor(() => expect(state()).toEqual([`memory://artwork/${DIGEST}`, "drawn"]));
  const count = drawn.length;
  contentTransition();
  // A picture that already has its file is not drawn again by a transition.
  expect(drawn).toHaveLength(count);
});

it("draws the URL when the release's picture can't be had, and fetches it again after a transition", async () => {
  const host = await startWith(() => ({ status: 500 }));
  const { state, fail } = await show(URL);
  // With the fetch refused, the placeholder gives way to the URL, which may still load by itself.
  await vi.waitFor(() => expect(state()).toEqual([URL, "drawn"]));
  await fail();
  expect(state()).toEqual([URL, "failed"]);
  // The host recovers only now, so the file seen below must come from a fetch made after the
  // transition.
  host.answers = () => ({ body: new Uint8Array([1]) });
  await act(async () => void contentTransition());
  await vi.waitFor(() => expect(state()).toEqual([`memory://artwork/${DIGEST}`, "drawn"]));
});
