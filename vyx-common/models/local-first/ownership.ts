import { guestMergeEnded, handOver, offered, type TitleRule, withoutGuestMerge } from "./guest-merge";
import { GUEST } from "./local-model";
import type { StoredOwners } from "./stored-owners";
import { createTenure, type Tenure } from "./tenure";

interface OwnershipOptions {
  owners: StoredOwners;
  maxItems: number;
  newKey: () => string;
  titleRule: () => TitleRule | undefined;
  /** Called whenever anything that is held changes. */
  changed: () => void;
  /** Called when somebody has become the owner. */
  taken: () => void;
}

/** Who owns the store, and how it passes from one to the next. */
export interface Ownership {
  tenure(): Tenure;
  setOwner(profileId: string | null): Promise<void>;
  /** Waits for the last owner that was named; nothing when that is the owner already. */
  switching(): Promise<void> | undefined;
  /** Gives the profile what the guest left for it, as far as its rules are known. */
  takeFromGuest(): void;
  /** Lets go of the guest's copy once the service has everything that the profile took. */
  releaseGuest(): void;
  dispose(): void;
}

export function createOwnership(options: OwnershipOptions): Ownership {
  const { owners, maxItems, newKey, titleRule, changed } = options;
  const tenureOf = (owner: string) => createTenure({ owner, owners, maxItems, newKey, changed });

  let tenure = tenureOf(GUEST);
  let named: string | undefined;
  let isLoaded = false;
  let disposed = false;
  let switches: Promise<void> = Promise.resolve();
  let switchesLeft = 0;

  function takeFromGuest() {
    const guest = owners.data(GUEST);
    const mayShow = tenure.owner !== GUEST && guest.outbox.guestMerge ? titleRule() : undefined;
    if (!mayShow) return;
    const given = handOver(guest, tenure.data(), mayShow, tenure.enqueue);
    // In this order, a process that ends in between gives the same again, which changes nothing.
    tenure.hold(given.profile);
    if (given.guest !== guest) owners.hold(GUEST, given.guest);
  }

  async function switchTo(owner: string) {
    tenure.end();
    await owners.load(owner);
    await owners.load(GUEST);
    switchesLeft -= 1;
    if (disposed) return;
    if (isLoaded && tenure.owner === GUEST) {
      const guest = offered(owners.data(GUEST));
      if (guest !== owners.data(GUEST)) owners.hold(GUEST, guest);
    }
    isLoaded = true;
    tenure = tenureOf(owner);
    if (switchesLeft > 0) tenure.end();
    takeFromGuest();
    changed();
    options.taken();
  }

  return {
    tenure: () => tenure,
    setOwner(profileId) {
      const owner = profileId ?? GUEST;
      if (owner === named) return switches;
      named = owner;
      tenure.end();
      switchesLeft += 1;
      const step = () => switchTo(owner);
      switches = switches.then(step, step);
      return switches;
    },
    switching: () => (switchesLeft > 0 ? switches : undefined),
    takeFromGuest,
    releaseGuest() {
      const { model, outbox } = tenure.data();
      if (!guestMergeEnded(outbox)) return;
      // What another profile's rules kept back still waits there.
      if (!owners.data(GUEST).outbox.guestMerge) owners.forgetGuest();
      tenure.hold({ model, outbox: withoutGuestMerge(outbox) });
    },
    dispose() {
      disposed = true;
      tenure.end();
    },
  };
}
