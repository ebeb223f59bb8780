import { describe, expect, it, vi } from "vitest";
import type { AudienceScreen } from "vyx-common/models/content";
import type { ContentBundle } from "./content-bundle";
import { heldConfig, heldHome, type UpdatedContent } from "./held-content";

vi.mock("./content-bundle", () => ({ contentBundle: undefined }));

const home = (contentVersion: number, more: Partial<AudienceScreen> = {}) =>
  ({
    key: "home",
    audience: "signed-out",
    lang: "en",
    contentVersion,
    sections: [],
    ...more,
  }) as AudienceScreen;

const config = (contentVersion: unknown) => ({ contentVersion }) as UpdatedContent[string]["config"];

const bundleOf = (contentVersion: number, fixture = false) =>
  ({
    manifest: { fixture, contentVersion },
    content: { en: { config: config(contentVersion), home: home(contentVersion) } },
    artwork: {},
  }) as unknown as ContentBundle;

const updatedTo = (contentVersion: number, more: Partial<AudienceScreen> = {}): UpdatedContent => ({
  en: { contentVersion, config: config(contentVersion), home: home(contentVersion, more) },
});

const guest = { profile: null, policy: null, lang: "en" };

describe("the home at hand", () => {
  it.each([
    { name: "the stored one on equal versions", bundle: 3, updated: 3, stored: 3, source: "stored" },
    { name: "a newer update", bundle: 3, updated: 4, stored: 3, source: "updated" },
    { name: "a newer bundle", bundle: 5, updated: 4, stored: 3, source: "bundle" },
  ])("is $name", ({ bundle, updated, stored, source }) => {
    const held = { ...guest, bundle: bundleOf(bundle), updated: updatedTo(updated), stored: home(stored) };
    expect(heldHome(held)?.source).toBe(source);
  });

  it("is in the viewer's language before it is new", () => {
    const arabic = home(9, { lang: "ar" });
    const held = { ...guest, updated: undefined, bundle: undefined, stored: arabic };
    expect(heldHome({ ...held, updated: updatedTo(1) })?.source).toBe("updated");
    expect(heldHome({ ...held, bundle: bundleOf(1) })?.source).toBe("bundle");
    expect(heldHome(held)?.screen).toBe(arabic);
  });

  it("is never another viewer's", () => {
    const kid = { id: "p1", kind: "kids" } as const;
    const stored = { ...home(9, { audience: "kids-5-8" }), cachedFor: "p1" };
    const held = {
      lang: "en",
      policy: null,
      updated: updatedTo(9, { audience: "kids-5-8" }),
      bundle: bundleOf(9),
      stored,
    };
    expect(heldHome({ ...held, profile: kid as never })).toEqual({
      screen: stored,
      source: "stored",
      fetchedFor: "p1",
    });
    expect(heldHome({ ...held, profile: { ...kid, id: "p2" } as never })).toBeUndefined();
  });

  it("is nothing when only a placeholder is built in", () => {
    expect(
      heldHome({ ...guest, updated: undefined, bundle: bundleOf(9, true), stored: "no screen" }),
    ).toBeUndefined();
  });
});

it.each([
  { bundle: 2, updated: 2, stored: 2, version: 2, from: "stored" },
  { bundle: 2, updated: 3, stored: "9", version: 3, from: "updated" },
  { bundle: 4, updated: 3, stored: 1, version: 4, from: "bundle" },
])("starts from the newest configuration ($from)", ({ bundle, updated, stored, version, from }) => {
  const options = {
    lang: "en",
    bundle: bundleOf(bundle),
    updated: updatedTo(updated),
    stored: config(stored),
  };
  const chosen = heldConfig(options);
  expect(chosen?.contentVersion).toBe(version);
  expect(chosen === options.stored).toBe(from === "stored");
});
