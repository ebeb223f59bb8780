import { type Ref, useCallback, useEffect, useState } from "react";
import { type FocusResume, resume } from "./focus-resume";
import type { FocusView } from "./focus-target";
import { useNoteScreen } from "./on-show";

type AnyRef<View> = Ref<View> | undefined;

export interface NotedRef {
  /** Keeps the view that it receives, and hands it on. */
  refFor<View extends FocusView>(ref?: AnyRef<View>): (view: View | null) => void;
  note(): void;
  release(): void;
}

export function createNotedRef(focusResume: Pick<FocusResume<FocusView>, "note" | "forget">): NotedRef {
  let control: FocusView | null = null;
  return {
    refFor: (ref) => (view) => {
      // A view that goes away is forgotten by `release`, which comes later.
      control = view ?? control;
      if (typeof ref === "function") ref(view);
      else if (ref) ref.current = view;
    },
    note() {
      if (control) focusResume.note(control);
    },
    release() {
      if (control) focusResume.forget(control);
      control = null;
    },
  };
}

/** A reference for a control's view, and what the control calls when it takes focus. */
export function useNoted<View extends FocusView>(
  ref?: AnyRef<View>,
): [attach: (view: View | null) => void, note: () => void] {
  const [noted] = useState(() => createNotedRef(resume));
  useEffect(() => noted.release, [noted]);
  const noteScreen = useNoteScreen();
  const attach = useCallback(
    (view: View | null) => {
      noteScreen(view);
      noted.refFor<View>(ref)(view);
    },
    [noted, noteScreen, ref],
  );
  return [attach, noted.note];
}
