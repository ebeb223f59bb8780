import { useLayoutEffect, useState } from "react";
import { useI18n } from "../../../app/locale-provider";
import { preferredFocus } from "../../../tv/focus-request";
import { moveAlong, readingDirection } from "../../../tv/reading-direction";
import { TV_SCREENS } from "../../../tv/screens";
import { useRemoteAction } from "../../../tv/use-remote-action";
import type { ConsentView } from "../use-consent-question";
import { createFocusKeeper } from "./focus-keeper";

const { TvConsent } = TV_SCREENS;

export type PanelControl = (typeof TvConsent.order)[number];

const FIRST: Readonly<Record<ConsentView, PanelControl>> = {
  choices: TvConsent.initial,
  manage: "analytics",
};
const CHOICE_ROW: readonly PanelControl[] = ["accept", "reject", "manage"];

/** Keeps focus and the remote control in the panel. Returns a function that gives each control its props. */
export function usePanelFocus(view: ConsentView, onBack: () => void) {
  const { locale } = useI18n();
  const [keeper] = useState(() => createFocusKeeper<PanelControl>(TvConsent.initial));
  const [focusedView, setFocusedView] = useState<ConsentView | null>(null);

  // Before the platform reports the new view's first focus.
  useLayoutEffect(() => {
    keeper.show(FIRST[view]);
    return keeper.stop;
  }, [keeper, view]);

  useRemoteAction((action) => {
    if (action === "back") {
      onBack();
      return true;
    }
    keeper.reclaim();
    const from = keeper.pressedFrom();
    if (view === "choices" && from) {
      const index = moveAlong(CHOICE_ROW.length, CHOICE_ROW.indexOf(from), action, readingDirection(locale));
      const to = index === null ? undefined : CHOICE_ROW[index];
      if (to) keeper.along(from, to);
    }
    return true;
  });

  return (control: PanelControl) => ({
    ref: keeper.ref(control),
    target: {
      testID: TvConsent.testID(control),
      ...preferredFocus(control === FIRST[view] && focusedView !== view),
    },
    onFocus() {
      keeper.took(control);
      setFocusedView(view);
    },
    onBlur: () => keeper.lost(control),
  });
}
