import { useState } from "react";
import type { FocusView } from "./focus-target";

type SetNode = (view: FocusView | null) => void;

export interface FocusNodes {
  /** Records the control that it is attached to. The same function for the same name. */
  ref(name: string): SetNode;
  node(name: string): FocusView | undefined;
}

function createFocusNodes(onChange: () => void): FocusNodes {
  const nodes = new Map<string, FocusView>();
  const setters = new Map<string, SetNode>();
  const asked = new Set<string>();

  const setterFor =
    (name: string): SetNode =>
    (view) => {
      if (view === (nodes.get(name) ?? null)) return;
      if (view) nodes.set(name, view);
      else nodes.delete(name);
      if (asked.has(name)) onChange();
    };

  return {
    ref(name) {
      const setter = setters.get(name) ?? setterFor(name);
      setters.set(name, setter);
      return setter;
    },
    node(name) {
      asked.add(name);
      return nodes.get(name);
    },
  };
}

/** A screen's controls by name. The screen draws again when one that it asked for comes or goes. */
export function useFocusNodes(): FocusNodes {
  const [, setChanges] = useState(0);
  const [nodes] = useState(() => createFocusNodes(() => setChanges((count) => count + 1)));
  return nodes;
}
