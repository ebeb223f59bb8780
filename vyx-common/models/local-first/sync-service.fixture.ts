import { isSameTarget } from "./outbox";
import type { SyncApi } from "./sync-pass";
import type { SyncChange, SyncResult, SyncStateEntry } from "./sync-records";

type Operation = "send" | "results" | "state";

interface Profile {
  /** What was ever set, also when it is off now. */
  targets: { entry: SyncStateEntry; isOn: boolean }[];
  outcomes: Map<string, Pick<SyncResult, "outcome" | "version">>;
}

export interface SyncService extends SyncApi {
  /** Every request, as "send p1", in the order they came. */
  readonly requests: string[];
  /** Comes between a request and its effect, and between the effect and the response. */
  interrupt: (operation: Operation, moment: "asked" | "answered") => unknown;
  /** Changes a profile as another device does. */
  change(owner: string, change: Partial<SyncChange>): void;
  /** A profile's active targets, as "myList a" or "progress b 90". */
  shown(owner: string): string[];
}

/** A service that remembers what it was sent by its key, and applies it once. */
export function createSyncService(): SyncService {
  const profiles = new Map<string, Profile>();

  function profileOf(owner: string | undefined): Profile {
    if (!owner) throw new Error("A request of nobody");
    const profile = profiles.get(owner) ?? { targets: [], outcomes: new Map() };
    profiles.set(owner, profile);
    return profile;
  }

  function apply(profile: Profile, change: SyncChange) {
    if (profile.outcomes.has(change.key)) return;
    const held = profile.targets.find(({ entry }) => isSameTarget(entry, change));
    const version = held?.entry.version ?? 0;
    if (change.baseVersion !== version && (held?.isOn || change.baseVersion !== 0)) {
      profile.outcomes.set(change.key, { outcome: "conflict" });
      return;
    }
    const { key, op, baseVersion, ...entry } = change;
    const target = { entry: { ...entry, version: version + 1 }, isOn: op !== "remove" };
    profile.targets = [...profile.targets.filter((other) => other !== held), target];
    profile.outcomes.set(key, { outcome: "applied", version: version + 1 });
  }

  const state = (owner: string | undefined) =>
    profileOf(owner).targets.flatMap(({ entry, isOn }) => (isOn ? [entry] : []));

  async function answer<Answer>(operation: Operation, owner: string | undefined, work: () => Answer) {
    service.requests.push(`${operation} ${owner}`);
    await service.interrupt(operation, "asked");
    const result = work();
    await service.interrupt(operation, "answered");
    return result;
  }

  const service: SyncService = {
    requests: [],
    interrupt: () => {},
    postSync: (batch, owner) =>
      answer("send", owner, () => {
        const items = batch?.items ?? [];
        for (const change of items) apply(profileOf(owner), change);
        return { accepted: items.map(({ key }) => key) };
      }),
    getSyncResults: (keys, _, owner) =>
      answer("results", owner, () => ({
        items: keys.map((key) => ({
          key,
          ...(profileOf(owner).outcomes.get(key) ?? { outcome: "unknown" as const }),
        })),
      })),
    getSyncState: (_, owner) => answer("state", owner, () => ({ items: state(owner) })),
    change(owner, change) {
      const profile = profileOf(owner);
      const key = `elsewhere ${profile.outcomes.size}`;
      const full = {
        key,
        kind: "myList",
        op: "add",
        itemId: "a",
        at: "",
        baseVersion: 0,
        ...change,
      } as SyncChange;
      const held = profile.targets.find(({ entry }) => isSameTarget(entry, full));
      apply(profile, { ...full, baseVersion: held?.entry.version ?? 0 });
    },
    shown: (owner) =>
      state(owner)
        .map(({ kind, itemId, positionSec }) => [kind, itemId, positionSec].filter(Boolean).join(" "))
        .sort(),
  };
  return service;
}
