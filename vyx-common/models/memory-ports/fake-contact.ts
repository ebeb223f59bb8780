import { createListeners } from "../ports";
import type { ServiceContact } from "../service";

/** Contact with a service that the test loses and finds. */
export interface FakeContact extends ServiceContact {
  lose(): void;
  find(): void;
  /** Only another request can tell whether there is contact. */
  doubt(): void;
}

export function createFakeContact(): FakeContact {
  const changes = createListeners();
  const doubts = createListeners();
  let isLost = false;
  const set = (lost: boolean) => {
    isLost = lost;
    changes.emit();
  };
  const find = () => set(false);
  return {
    isLost: () => isLost,
    subscribe: changes.add,
    onDoubted: doubts.add,
    forget: find,
    lose: () => set(true),
    find,
    doubt: doubts.emit,
  };
}
