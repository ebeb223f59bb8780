import {
  guestMergeEnded,
  handOver,
  offered,
  type TitleRule,
  withoutGuestMerge,
  withoutTaken,
} from "./guest-merge";
import { queueUnconfirmed } from "./local-changes";
import { GUEST } from "./local-model";
import { createOwnerSession, type OwnerSession } from "./owner-session";
import type { StoredOwners } from "./stored-owners";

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
  session(): OwnerSession;
  setOwner(profileId: string | null): Promise<void>;
  /** Waits for the last owner that was named; nothing when that is the owner already. */
  switching(): Promise<void> | undefined;
  /** Merges the guest's data into the profile, as far as its rules are known. */
  takeFromGuest(): void;
  /** Waits until everything that was changed so far is on the device. */
  stored(): Promise<void>;
  /** Deletes the guest's copy once the service has everything that the profile took over. */
  releaseGuest(): void;
  dispose(): void;
}

export function createOwnership(options: OwnershipOptions): Ownership {
  const { owners, maxItems, newKey, titleRule, changed } = options;
  const sessionOf = (owner: string) => createOwnerSession({ owner, owners, maxItems, newKey, changed });

  let session = sessionOf(GUEST);
  let named: string | undefined;
  let isLoaded = false;
  let disposed = false;
  let switches: Promise<void> = Promise.resolve();
  let switchesLeft = 0;

  function takeFromGuest() {
    const { owner, enqueue } = session;
    const guest = owners.data(GUEST);
    const mayShow = owner !== GUEST && guest.outbox.guestMerge ? titleRule() : undefined;
    if (!mayShow) return;
    const handover = handOver(guest, { owner, data: session.data(), mayShow, enqueue });
    if (!handover) return;
    owners.hold(GUEST, handover.promised);
    session.hold(handover.profile);
    owners.hold(GUEST, handover.given);
  }

  async function switchTo(owner: string) {
    session.end();
    await owners.load(owner);
    await owners.load(GUEST);
    switchesLeft -= 1;
    if (disposed) return;
    if (isLoaded && session.owner === GUEST) session.hold(offered(session.data()));
    isLoaded = true;
    session = sessionOf(owner);
    if (switchesLeft > 0) session.end();
    session.hold(queueUnconfirmed(session.data(), session.enqueue));
    takeFromGuest();
    changed();
    options.taken();
  }

  return {
    session: () => session,
    setOwner(profileId) {
      const owner = profileId ?? GUEST;
      if (owner === named) return switches;
      named = owner;
      session.end();
      switchesLeft += 1;
      const step = () => switchTo(owner);
      switches = switches.then(step, step);
      return switches;
    },
    switching: () => (switchesLeft > 0 ? switches : undefined),
    takeFromGuest,
    stored: owners.written,
    releaseGuest() {
      const { model, outbox } = session.data();
      if (!guestMergeEnded(outbox)) return;
      const guest = owners.data(GUEST);
      // What this profile's rules kept back still waits there.
      if (guest.outbox.guestMerge) owners.hold(GUEST, withoutTaken(guest));
      else owners.forgetGuest();
      session.hold({ model, outbox: withoutGuestMerge(outbox) });
    },
    dispose() {
      disposed = true;
      session.end();
    },
  };
}
