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
  const answered = new Map<string, FocusView | undefined>();
  let isChecking = false;

  /** Runs once all refs are set: a new ref callback detaches its view and attaches it again. */
  function checkAnswers() {
    if (isChecking) return;
    isChecking = true;
    queueMicrotask(() => {
      isChecking = false;
      if ([...answered].some(([name, view]) => view !== nodes.get(name))) onChange();
    });
  }

  const setterFor =
    (name: string): SetNode =>
    (view) => {
      if (view) nodes.set(name, view);
      else nodes.delete(name);
      if (answered.has(name)) checkAnswers();
    };

  return {
    ref(name) {
      const setter = setters.get(name) ?? setterFor(name);
      setters.set(name, setter);
      return setter;
    },
    node(name) {
      answered.set(name, nodes.get(name));
      return nodes.get(name);
    },
  };
}

/** A screen's controls by name. The screen re-renders when one that it looked up comes or goes. */
export function useFocusNodes(): FocusNodes {
  const [, setChanges] = useState(0);
  const [nodes] = useState(() => createFocusNodes(() => setChanges((count) => count + 1)));
  return nodes;
}
