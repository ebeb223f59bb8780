import { createListeners, type StoragePort, type Timers, type Unsubscribe } from "../ports";
import { type ClientPlatform, consentPromptInEffect, type FeatureValues } from "../remote-config";
import type { ApiClient } from "../service";
import { retryDelayMs } from "../session";
import { readValue } from "../values";
import {
  CONSENT_NOT_GRANTED,
  CONSENT_TEXT_VERSION,
  type ConsentAnswer,
  type ConsentChoices,
  type ConsentSnapshot,
  type ConsentViewer,
  consentAnswerRule,
  type EffectiveConsent,
} from "./consent";
import { type HeldConsent, parseHeld } from "./held-consent";

export const CONSENT_STORAGE_KEY = "consent.state";

export interface ConsentStoreOptions {
  readonly api: Pick<ApiClient, "getConsent" | "putConsent">;
  readonly storage: StoragePort;
  /** Without timers, a failed read waits for the next that somebody asks for. */
  readonly clock: Pick<Timers, "now"> & Partial<Pick<Timers, "after">>;
  readonly platform: ClientPlatform;
  readonly deviceId?: string | (() => Promise<string | undefined>);
}

/** What the viewer agreed to. A kids profile grants nothing and is never asked. */
export interface ConsentStore {
  setViewer(viewer: ConsentViewer): void;
  /** Consent isn't read from the service before this. */
  firstScreenUsable(): void;
  /**
   * Returns whether the service gave something new; never fails. While the service has said nothing of this viewer, it
   * is asked again by itself.
   */
  refresh(): Promise<boolean>;
  /** Fails with the service's error. Nothing changes before the service has responded. */
  save(choices: ConsentChoices, source: string): Promise<void>;
  effective(): EffectiveConsent;
  analyticsAllowed(): boolean;
  adConsent(): "granted" | "not-granted";
  promptDue(values: FeatureValues): boolean;
  /** For the rest of the run. */
  dismissPrompt(): void;
  /** The same record until something changes. */
  getSnapshot(): ConsentSnapshot;
  subscribe(listener: () => void): Unsubscribe;
  settled(): Promise<void>;
  dispose(): void;
}

export function createConsentStore(options: ConsentStoreOptions): ConsentStore {
  const { api, storage, clock, platform } = options;
  const listeners = createListeners();
  const working = new Set<Promise<void>>();
  let storing = Promise.resolve();

  let held: HeldConsent | null = null;
  let viewer: ConsentViewer | null = null;
  let serviceAsks: boolean | undefined;
  let usable = false;
  let dismissed = false;
  let disposed = false;

  // Sort out late responses: each read and save belongs to one viewer and has its place among the others.
  let generation = 0;
  let lastNumber = 0;
  let newestTaken = 0;
  let lastSave = 0;
  let failures = 0;
  let cancelRetry: Unsubscribe | undefined;

  const kids = () => viewer?.kids ?? held?.kids ?? false;
  const effective = () => ({ ...(held && !kids() ? held.effective : CONSENT_NOT_GRANTED) });
  const takeSnapshot = (): ConsentSnapshot => ({
    choices: held?.choices ?? null,
    effective: effective(),
    answered: serviceAsks !== undefined,
    kids: kids(),
  });
  let snapshot = takeSnapshot();

  function changed() {
    snapshot = takeSnapshot();
    if (!disposed) listeners.emit();
  }

  function persist() {
    const text = held && held.signedIn !== null ? JSON.stringify(held) : null;
    storing = storing
      .then(() =>
        text === null ? storage.remove(CONSENT_STORAGE_KEY) : storage.set(CONSENT_STORAGE_KEY, text),
      )
      .catch(() => undefined);
  }

  function reconcile() {
    if (!held || !viewer) return;
    if (held.signedIn !== viewer.signedIn || held.profileId !== viewer.profileId) {
      held = null;
      serviceAsks = undefined;
      persist();
    } else if (held.kids !== viewer.kids) {
      held = { ...held, kids: viewer.kids };
      persist();
    }
  }

  function take(response: ConsentAnswer, number: number) {
    newestTaken = number;
    failures = 0;
    held = {
      signedIn: viewer?.signedIn ?? null,
      profileId: viewer?.profileId ?? null,
      kids: viewer?.kids ?? false,
      choices: response.choices ?? null,
      effective: response.effective,
      at: clock.now(),
    };
    serviceAsks = response.promptDue;
    persist();
    changed();
  }

  function track<Result>(work: Promise<Result>): Promise<Result> {
    const end = () => {
      working.delete(ended);
    };
    const ended: Promise<void> = work.then(end, end);
    working.add(ended);
    return work;
  }

  async function device(): Promise<{ deviceId?: string }> {
    const { deviceId } = options;
    const id = typeof deviceId === "function" ? await deviceId() : deviceId;
    return id ? { deviceId: id } : {};
  }

  async function restore() {
    const text = await storage.get(CONSENT_STORAGE_KEY);
    const stored = parseHeld(text);
    if (!stored || disposed || newestTaken > 0) return;
    held = stored;
    reconcile();
    changed();
  }

  async function read(): Promise<boolean> {
    const asked = generation;
    const outdated = () => disposed || asked !== generation;
    try {
      const known = await device();
      if (outdated()) return false;
      lastNumber += 1;
      const number = lastNumber;
      const given = await api.getConsent({ textVersion: CONSENT_TEXT_VERSION, platform, ...known });
      const response = readValue(consentAnswerRule, given);
      if (!response || outdated() || number <= newestTaken) return false;
      take(response, number);
      return true;
    } catch {
      return false;
    }
  }

  async function refresh(): Promise<boolean> {
    if (disposed) return false;
    cancelRetry?.();
    const asked = generation;
    const isTaken = await track(read());
    if (!isTaken && !disposed && asked === generation && serviceAsks === undefined) {
      cancelRetry?.();
      cancelRetry = clock.after?.(retryDelayMs(failures), () => void refresh());
      failures += 1;
    }
    return isTaken;
  }

  async function send({ analytics, advertising }: ConsentChoices, source: string) {
    const asked = generation;
    lastSave += 1;
    const number = lastSave;
    try {
      const known = await device();
      const given = await api.putConsent({
        choices: { analytics, advertising },
        textVersion: CONSENT_TEXT_VERSION,
        platform,
        source,
        ...known,
      });
      const response = readValue(consentAnswerRule, given);
      if (!response) throw new Error("The service did not say which consent applies.");
      if (disposed || asked !== generation || number !== lastSave) return;
      lastNumber += 1;
      take(response, lastNumber);
    } finally {
      void refresh();
    }
  }

  track(restore()).catch(() => undefined);

  return {
    setViewer({ signedIn, profileId, kids: isKids }) {
      if (disposed) return;
      if (viewer?.signedIn === signedIn && viewer.profileId === profileId && viewer.kids === isKids) return;
      const replaces = viewer !== null || usable;
      viewer = { signedIn, profileId, kids: isKids };
      if (replaces) {
        generation += 1;
        failures = 0;
        serviceAsks = undefined;
      }
      reconcile();
      changed();
      if (replaces && usable) void refresh();
    },
    firstScreenUsable() {
      if (disposed || usable) return;
      usable = true;
      changed();
      void refresh();
    },
    refresh,
    save: async (choices, source) => (disposed ? undefined : track(send(choices, source))),
    effective,
    analyticsAllowed: () => effective().analytics,
    adConsent: () => (effective().personalisedAds ? "granted" : "not-granted"),
    promptDue: (values) =>
      usable && serviceAsks === true && !kids() && !dismissed && consentPromptInEffect(values, platform),
    dismissPrompt() {
      if (dismissed) return;
      dismissed = true;
      changed();
    },
    getSnapshot: () => snapshot,
    subscribe: listeners.add,
    async settled() {
      while (working.size > 0) await Promise.all(working);
      await storing;
    },
    dispose() {
      disposed = true;
      cancelRetry?.();
    },
  };
}
