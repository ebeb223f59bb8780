import { createListeners } from "../ports";
import type { ServiceContact } from "../service";

/** Contact with a service that the test loses and finds. */
export interface FakeContact extends ServiceContact {
  lose(): void;
  find(): void;
  /** A response is overdue. */
  wait(): void;
}

export function createFakeContact(): FakeContact {
  const changes = createListeners();
  const overdue = createListeners();
  let isLost = false;
  const set = (lost: boolean) => {
    isLost = lost;
    changes.emit();
  };
  const find = () => set(false);
  return {
    isLost: () => isLost,
    subscribe: changes.add,
    onOverdue: overdue.add,
    forget: find,
    lose: () => set(true),
    find,
    wait: overdue.emit,
  };
}
