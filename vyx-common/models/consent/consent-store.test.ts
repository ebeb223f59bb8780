import { describe, expect, it, vi } from "vitest";
import { createFakeTimers, createMemoryStorage } from "../memory-ports";
import type { ConsentAnswer, ConsentViewer } from "./consent";
import { CONSENT_STORAGE_KEY, createConsentStore } from "./consent-store";

const ADULT: ConsentViewer = { signedIn: true, profileId: "p1", kids: false };
const CHILD: ConsentViewer = { signedIn: true, profileId: "p2", kids: true };
const GUEST: ConsentViewer = { signedIn: false, profileId: null, kids: false };

const ALL = { analytics: true, advertising: true };
const PROMPT_ON = { consent_prompt_enabled: true, consent_prompt_enabled_android_tv: true };

const answer = (on: boolean, more: Partial<ConsentAnswer> = {}): ConsentAnswer => ({
  choices: { analytics: on, advertising: on },
  effective: { analytics: on, personalisedAds: on },
  promptDue: false,
  ...more,
});

const HELD = {
  signedIn: true,
  profileId: "p1",
  kids: false,
  choices: ALL,
  effective: answer(true).effective,
  at: 5,
};

/** Calls wait until the test answers them, in any order. */
function operation() {
  const calls: { sent: unknown; answer(value?: unknown): void; fail(error: Error): void }[] = [];
  const call = (sent: unknown) =>
    new Promise<never>((resolve, reject) => {
      calls.push({ sent, answer: (value) => resolve(value as never), fail: reject });
    });
  return { calls, call };
}

const turn = () => new Promise<void>((resolve) => setTimeout(resolve));

async function start(stored?: string | object, deviceId?: () => Promise<string>) {
  const text = typeof stored === "object" ? JSON.stringify(stored) : stored;
  const storage = createMemoryStorage(text ? { [CONSENT_STORAGE_KEY]: text } : {});
  const reads = operation();
  const saves = operation();
  const timers = createFakeTimers(1000);
  const store = createConsentStore({
    api: { getConsent: reads.call, putConsent: saves.call },
    storage,
    clock: timers,
    platform: "android_tv",
    deviceId,
  });
  await turn();
  const told = vi.fn();
  store.subscribe(told);
  const inStorage = async () => JSON.parse((await storage.get(CONSENT_STORAGE_KEY)) ?? "null");
  return { store, timers, reads: reads.calls, saves: saves.calls, told, inStorage };
}

/** A viewer is on the first screen and the service has responded. */
async function startAnswered(given: ConsentAnswer, viewer = ADULT) {
  const all = await start();
  all.store.setViewer(viewer);
  all.store.firstScreenUsable();
  await turn();
  all.reads[0]?.answer(given);
  await turn();
  return all;
}

describe("the consent of the last run", () => {
  it("applies until the service answers, and is neither an answer nor a reason to ask", async () => {
    const { store, reads } = await start(HELD);
    store.setViewer(ADULT);
    expect(store.analyticsAllowed()).toBe(true);
    expect(store.adConsent()).toBe("granted");
    expect(store.getSnapshot()).toMatchObject({ choices: ALL, answered: false });
    expect(store.promptDue(PROMPT_ON)).toBe(false);
    expect(reads).toHaveLength(0);
  });

  it.each([
    { next: "nobody is signed in", viewer: GUEST },
    { next: "another profile is active", viewer: { ...ADULT, profileId: "p3" } },
  ])("goes when $next", async ({ viewer }) => {
    const { store, inStorage } = await start(HELD);
    store.setViewer(viewer);
    await store.settled();
    expect(store.analyticsAllowed()).toBe(false);
    expect(store.adConsent()).toBe("not-granted");
    expect(store.getSnapshot().choices).toBeNull();
    expect(await inStorage()).toBeNull();
  });

  it("grants nothing once the profile is a child's, yet stays", async () => {
    const { store, inStorage } = await start(HELD);
    store.setViewer({ ...ADULT, kids: true });
    await store.settled();
    expect(store.effective()).toEqual({ analytics: false, personalisedAds: false });
    expect(store.getSnapshot()).toMatchObject({ kids: true, choices: ALL });
    expect(await inStorage()).toEqual({ ...HELD, kids: true });
  });

  it("grants nothing that it doesn't say", async () => {
    const { store } = await start({ signedIn: true, profileId: "p1", choices: ALL });
    expect(store.getSnapshot().choices).toEqual(ALL);
    expect(store.effective()).toEqual({ analytics: false, personalisedAds: false });
  });

  it.each([["{"], ["[]"], [{ ...HELD, signedIn: "true" }], [undefined]])(
    "is ignored when it reads %j",
    async (stored) => {
      const { store } = await start(stored);
      expect(store.analyticsAllowed()).toBe(false);
      expect(store.adConsent()).toBe("not-granted");
      expect(store.getSnapshot()).toMatchObject({ choices: null, answered: false });
    },
  );
});

describe("reading", () => {
  it("begins with the first usable screen and says who asks", async () => {
    const { store, reads, inStorage } = await start(undefined, async () => "device");
    store.setViewer(ADULT);
    await turn();
    expect(reads).toHaveLength(0);
    store.firstScreenUsable();
    store.firstScreenUsable();
    await turn();
    expect(reads.map(({ sent }) => sent)).toEqual([
      { textVersion: 1, platform: "android_tv", deviceId: "device" },
    ]);

    reads[0]?.answer(answer(true));
    await store.settled();
    expect(store.getSnapshot()).toMatchObject({ choices: ALL, answered: true });
    expect(await inStorage()).toEqual({ ...HELD, at: 1000 });
  });

  it("drops the answer for an earlier viewer and asks for the new one", async () => {
    const { store, reads } = await startAnswered(answer(false));
    const late = store.refresh();
    await turn();
    store.setViewer({ ...ADULT, profileId: "p3" });
    expect(store.getSnapshot().answered).toBe(false);
    await turn();
    expect(reads).toHaveLength(3);
    reads[1]?.answer(answer(true));
    expect(await late).toBe(false);
    expect(store.analyticsAllowed()).toBe(false);
    reads[2]?.answer(answer(true));
    await store.settled();
    expect(store.analyticsAllowed()).toBe(true);
  });

  it("is repeated until the service has said what this viewer agreed to", async () => {
    const { store, reads, timers } = await startAnswered(answer(true));
    store.setViewer({ ...ADULT, profileId: "p3" });
    for (const waitMs of [2000, 4000]) {
      await turn();
      const asked = reads.length;
      reads.at(-1)?.fail(new Error("down"));
      await turn();
      timers.advance(waitMs - 1);
      await turn();
      expect(reads).toHaveLength(asked);
      timers.advance(1);
      await turn();
      expect(reads).toHaveLength(asked + 1);
    }
    expect(store.analyticsAllowed()).toBe(false);
    reads.at(-1)?.answer(answer(true));
    await turn();
    expect(store.analyticsAllowed()).toBe(true);
    expect(timers.pending()).toBe(0);
  });

  it("fails once for a caller whose clock has no timers", async () => {
    const down = () => Promise.reject(new Error("down"));
    const store = createConsentStore({
      api: { getConsent: down, putConsent: down },
      storage: createMemoryStorage(),
      clock: { now: () => 1000 },
      platform: "android",
    });
    expect(await store.refresh()).toBe(false);
  });

  it("does nothing for the same viewer again", async () => {
    const { store, reads, told } = await startAnswered(answer(true));
    told.mockClear();
    store.setViewer({ ...ADULT });
    await turn();
    expect(told).not.toHaveBeenCalled();
    expect(reads).toHaveLength(1);
  });

  it("keeps everything when the service fails or says nothing", async () => {
    const { store, reads } = await startAnswered(answer(true));
    const before = store.getSnapshot();
    for (const end of [() => reads.at(-1)?.fail(new Error("down")), () => reads.at(-1)?.answer(undefined)]) {
      const refreshed = store.refresh();
      await turn();
      end();
      expect(await refreshed).toBe(false);
    }
    expect(store.getSnapshot()).toBe(before);
  });
});

it.each<{ given: object; choices: object | null }>([
  {
    given: { choices: { analytics: "true", advertising: true }, effective: { analytics: "true" } },
    choices: { analytics: false, advertising: true },
  },
  { given: { choices: [], effective: "all", promptDue: 1 }, choices: null },
  { given: { choices: ALL }, choices: ALL },
  { given: {}, choices: null },
])("grants nothing that isn't exactly granted, in a read and a save: $given", async ({ given, choices }) => {
  const { store, reads, saves } = await startAnswered(answer(true));
  const expectNothingGranted = () => {
    const effective = { analytics: false, personalisedAds: false };
    expect(store.getSnapshot()).toEqual({ choices, effective, answered: true, kids: false });
    expect(store.promptDue(PROMPT_ON)).toBe(false);
  };
  const refreshed = store.refresh();
  await turn();
  reads[1]?.answer(given);
  expect(await refreshed).toBe(true);
  expectNothingGranted();

  for (const response of [answer(true), given]) {
    const saved = store.save(ALL, "settings");
    await turn();
    saves.at(-1)?.answer(response);
    await saved;
  }
  expectNothingGranted();
});

describe("saving", () => {
  it("changes nothing before the answer, which outranks the reads sent before it", async () => {
    const { store, reads, saves } = await startAnswered(answer(false));
    void store.refresh();
    const saved = store.save(ALL, "prompt");
    await turn();
    expect(saves[0]?.sent).toEqual({
      choices: ALL,
      textVersion: 1,
      platform: "android_tv",
      source: "prompt",
    });
    expect(store.getSnapshot().choices).toEqual({ analytics: false, advertising: false });

    saves[0]?.answer(answer(true));
    await saved;
    reads[1]?.answer(answer(false));
    await turn();
    expect(store.getSnapshot().choices).toEqual(ALL);
    expect(reads).toHaveLength(3);
  });

  it("takes only the last of two overlapping saves", async () => {
    const { store, saves } = await startAnswered(answer(false));
    const first = store.save(ALL, "settings");
    const second = store.save({ analytics: false, advertising: true }, "settings");
    await turn();
    saves[1]?.answer(answer(false, { choices: { analytics: false, advertising: true } }));
    await second;
    saves[0]?.answer(answer(true));
    await first;
    expect(store.getSnapshot().choices).toEqual({ analytics: false, advertising: true });
  });

  it("passes a failure on and asks what holds", async () => {
    const { store, reads, saves } = await startAnswered(answer(false));
    for (const end of [() => saves.at(-1)?.fail(new Error("down")), () => saves.at(-1)?.answer(undefined)]) {
      const asked = reads.length;
      const saved = store.save(ALL, "settings");
      await turn();
      end();
      await expect(saved).rejects.toThrow();
      await turn();
      expect(reads).toHaveLength(asked + 1);
    }
    expect(store.analyticsAllowed()).toBe(false);
  });
});

describe("the prompt", () => {
  it("is due when the service says so and the remote configuration allows it", async () => {
    const { store } = await startAnswered(answer(false, { promptDue: true }));
    expect(store.promptDue(PROMPT_ON)).toBe(true);
    expect(store.promptDue({ ...PROMPT_ON, consent_prompt_enabled_android_tv: false })).toBe(false);
  });

  it("is never due for a child", async () => {
    const { store } = await startAnswered(answer(false, { promptDue: true }), CHILD);
    expect(store.promptDue(PROMPT_ON)).toBe(false);
  });

  it("stays dismissed for other viewers and answers", async () => {
    const { store, reads, told } = await startAnswered(answer(false, { promptDue: true }));
    told.mockClear();
    store.dismissPrompt();
    store.dismissPrompt();
    expect(told).toHaveBeenCalledTimes(1);
    store.setViewer({ ...ADULT, profileId: "p3" });
    await turn();
    reads[1]?.answer(answer(false, { promptDue: true }));
    await store.settled();
    expect(store.promptDue(PROMPT_ON)).toBe(false);
  });
});

it("does nothing more once disposed", async () => {
  const { store, reads, saves, told } = await startAnswered(answer(false));
  told.mockClear();
  const late = store.refresh();
  await turn();
  store.dispose();
  reads[1]?.answer(answer(true));
  expect(await late).toBe(false);
  store.setViewer(GUEST);
  await store.save(ALL, "settings");
  expect(await store.refresh()).toBe(false);
  expect(saves).toHaveLength(0);
  expect(told).not.toHaveBeenCalled();
});
