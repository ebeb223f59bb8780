import { startTransition, useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from "react";
import { stateAt } from "vyx-common/models/live";
import type { RemoteAction } from "vyx-common/tv";
import { useTabInitialFocus } from "../../../nav/tab-initial-focus";
import { focusSideNav, sideNavOpen } from "../../../nav/tv-side-nav";
import { useAwaitedFocus } from "../../../nav/use-awaited-focus";
import { requestFocusUntil } from "../../../tv/focus-request";
import type { FocusView } from "../../../tv/focus-target";
import { onKeyRelease } from "../../../tv/remote";
import { TV_SCREENS } from "../../../tv/screens";
import { useRemoteAction } from "../../../tv/use-remote-action";
import type { LiveData } from "../use-live-data";
import { createLiveFocus, type LiveFocus } from "./create-live-focus";
import { type LiveFocusInput, liveFocusModel } from "./live-focus-model";
import { type LiveFocusState, liveBack, liveInitialFocus, nowState, sameFocus } from "./live-focus-moves";
import { type LiveFocusTarget, liveFocusKey } from "./live-focus-target";
import { useLatestCallback } from "./use-latest-callback";

interface LiveFocusOptions {
  data: LiveData;
  input: Omit<LiveFocusInput, "now" | "chip" | "chips" | "rows">;
  onFocus(target: LiveFocusTarget): void;
  /** Shows the part of today's grid that is on now. */
  onReturnToNow(): void;
  onStartOver(channelId: string): void;
}

/** Requests focus for a control that may not be mounted yet. */
function focusSoon(focus: LiveFocus, { focus: target }: LiveFocusState) {
  const view = {
    get current() {
      return focus.viewOf(target);
    },
  };
  return requestFocusUntil(view, () => sameFocus(focus.state()?.focus, target));
}

/** Puts focus on the first control, and follows the remote from there. */
export function useLiveFocus({ data, input, onFocus, onReturnToNow, onStartOver }: LiveFocusOptions) {
  const { watch, startOver, channels, guideFailed, reminders } = input;
  const { chips, chip, rows, now } = data;
  const model = useMemo(
    () => liveFocusModel({ watch, startOver, channels, chips, chip, guideFailed, rows, now, reminders }),
    [watch, startOver, channels, chips, chip, guideFailed, rows, now, reminders],
  );

  const [moved, setMoved] = useState(false);
  const focused = useLatestCallback(onFocus);
  const [focus] = useState(() =>
    createLiveFocus({ onFocus: focused, onMoved: () => startTransition(() => setMoved(true)) }),
  );
  useLayoutEffect(() => focus.sync(model), [focus, model]);
  useEffect(() => onKeyRelease(focus.relink), [focus]);

  const initial = useMemo(() => liveInitialFocus(model), [model]);
  const initialKey = initial && liveFocusKey(initial);
  const [firstView, setFirstView] = useState<FocusView | null>(null);
  useLayoutEffect(() => setFirstView(focus.viewOf(initial)));
  useTabInitialFocus(TV_SCREENS.TvLive, "watch", firstView);

  const cancelReturn = useRef(() => {});
  useEffect(() => () => cancelReturn.current(), []);
  /** Goes on while the guide changes: yesterday's arrives right after today's. */
  const returnTo = useCallback(
    (target: LiveFocusState) => {
      cancelReturn.current();
      cancelReturn.current = focusSoon(focus, target);
    },
    [focus],
  );

  /** The row of the guide in which focus goes to what is on now, as soon as today is shown. */
  const rowToFocus = useRef<number>(undefined);
  const dayStart = useRef(model.day.start);
  useEffect(() => {
    const state = focus.state();
    const isOtherDay = dayStart.current !== model.day.start;
    dayStart.current = model.day.start;
    // At midnight the day changes under the focused cell.
    if (isOtherDay && state?.focus.target === "guideBlock") rowToFocus.current ??= state.focus.row;
    if (rowToFocus.current === undefined || model.now === undefined) return;
    const target = nowState(model, rowToFocus.current, state);
    rowToFocus.current = undefined;
    if (target && !sideNavOpen()) returnTo(target);
  }, [focus, model, returnTo]);

  function goBack(): boolean {
    const state = focus.state();
    const step = state && liveBack(model, state);
    if (!step || step.kind === "nav") return focusSideNav();
    if (!step.today) {
      const today = chips.find(({ kind }) => kind === "today");
      // Today's own grid may have no now, when its guide is out of date.
      if (!today || today.key === chip?.key) return focusSideNav();
      rowToFocus.current = step.row;
      data.setDayKey(today.key);
      return true;
    }
    const target = nowState(model, step.row, state);
    if (!target) return focusSideNav();
    onReturnToNow();
    returnTo(target);
    return true;
  }

  function startFocusedOver(): boolean {
    const target = focus.state()?.focus;
    if (target?.target !== "guideBlock" || !data.toggles.startOver) return false;
    const row = rows[target.row];
    const p = row?.blocks[target.col]?.p;
    if (!row || !p?.startOverAllowed || stateAt(p, now) !== "now") return false;
    onStartOver(row.channel.id);
    return true;
  }

  useRemoteAction((action: RemoteAction) => {
    if (sideNavOpen()) return false;
    if (action === "back") return goBack();
    return action === "seekBackward" && startFocusedOver();
  });
  useAwaitedFocus({ guard: focus.guard, key: initialKey, view: firstView });

  // A guide that arrives late leaves the viewer in the side navigation.
  const hasLeft = focus.guard().held && sideNavOpen();
  return { focus, preferredKey: moved || hasLeft ? undefined : initialKey };
}
