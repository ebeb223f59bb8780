/** Listeners in the order in which they came, each with a subscription of its own. */
export function createListeners<Event>() {
  type Listener = (event: Event) => unknown;
  const entries = new Set<{ listener: Listener }>();
  return {
    add(listener: Listener) {
      const entry = { listener };
      entries.add(entry);
      return { remove: () => void entries.delete(entry) };
    },
    all: (): Listener[] => [...entries].map(({ listener }) => listener),
    emit(event: Event) {
      for (const { listener } of [...entries]) listener(event);
    },
  };
}
